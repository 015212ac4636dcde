import { record, text } from '#/model/record'

export class UploadParam extends record('UploadParam', {
  accessKeyId: text,
  accessKeySecret: text,
  expiration: text,
  securityToken: text,
  endpoint: text,
  bucket: text,
  region: text,
  path: text,
  domain: text,
}) {}
