import { zlibSync } from 'fflate'
import protobuf from 'protobufjs'

const { root } = protobuf.parse(`syntax = "proto3";
  message Numbers { optional float a = 1; float b = 2; float c = 3; float d = 4; float tx = 5; float ty = 6; }
  message Params { float width = 1; float height = 2; int32 fps = 3; int32 frames = 4; }
  message Path { string d = 1; }
  message Style { Numbers fill = 1; Numbers stroke = 2; float strokeWidth = 3; int32 cap = 4; int32 join = 5;
    float miterLimit = 6; float dash1 = 7; float dash2 = 8; float dash3 = 9; }
  message Shape { int32 type = 1; Path path = 2; Numbers rect = 3; Numbers ellipse = 4; Style styles = 10; Numbers transform = 11; }
  message Frame { optional float alpha = 1; Numbers layout = 2; Numbers transform = 3; string clipPath = 4; repeated Shape shapes = 5; }
  message Sprite { string imageKey = 1; repeated Frame frames = 2; string matteKey = 3; }
  message Audio { string audioKey = 1; int32 startFrame = 2; }
  message Movie { string version = 1; Params params = 2; map<string, bytes> images = 3; repeated Sprite sprites = 4; repeated Audio audios = 5; }`)
const type = root.lookupType('Movie')

/**
 * Encodes the content of an SVGA file. Rectangles, ellipses, colours and matrices are `Numbers`, in the order of their
 * fields.
 */
export const encodeMovie = (movie: object): Uint8Array => type.encode(type.fromObject(movie)).finish()
export const writeSvga = (movie: object): Buffer => Buffer.from(zlibSync(encodeMovie(movie)))
