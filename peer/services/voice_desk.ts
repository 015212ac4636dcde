import type { Address } from './voice_service'

interface Line {
  readonly connection: RTCPeerConnection
  /** What this one hears. */
  readonly output: MediaStreamAudioDestinationNode
  source?: AudioNode | undefined
  /** What comes from this one. */
  input?: AudioNode
}

/** Runs in a page of its own, where it leads the sound of one line to another. */
export function voiceDesk() {
  const studio = new AudioContext()
  const lines = new Map<number, Line>()
  return {
    async open(number: number): Promise<Address> {
      await navigator.mediaDevices.getUserMedia({ audio: true }) // only then a browser tells its address
      const connection = new RTCPeerConnection()
      const line: Line = { connection, output: studio.createMediaStreamDestination() }
      lines.set(number, line)
      const { stream } = line.output
      connection.addTransceiver(stream.getTracks()[0]!, { direction: 'sendrecv', streams: [stream] })
      connection.ontrack = ({ track }) => {
        const sound = new MediaStream([track])
        const player = new Audio()
        Object.assign(player, { srcObject: sound, muted: true })
        void player.play() // without it nothing flows
        line.input = studio.createMediaStreamSource(sound)
      }
      const found = new Promise<RTCIceCandidate>((resolve) => {
        connection.onicecandidate = ({ candidate }) => {
          if (candidate?.protocol === 'udp' && /^\d+\./.test(candidate.address ?? '')) resolve(candidate)
        }
      })
      await connection.setLocalDescription()
      const { address, port } = await found
      const { sdp } = connection.localDescription!
      const parts = sdp.matchAll(/a=(ice-ufrag|ice-pwd|ssrc|fingerprint:sha-256)[: ](\S+)/g)
      const part = Object.fromEntries([...parts].map(([, name, value]) => [name, value!]))
      return {
        ...{ ip: address!, port: port!, ssrc: Number(part.ssrc) },
        ...{ ufrag: part['ice-ufrag']!, pwd: part['ice-pwd']!, fingerprint: part['fingerprint:sha-256']! },
      }
    },

    /** The package sends no description, only what tells its own from the one here. */
    async connect(number: number, { iceParameters, dtlsParameters }: any) {
      const { connection } = lines.get(number)!
      const sdp = connection
        .localDescription!.sdp.replace(/a=(candidate|ssrc|extmap|msid|end-of-candidates).*\r\n/g, '')
        .replace(/(a=ice-ufrag:).*/, `$1${iceParameters.iceUfrag}`)
        .replace(/(a=ice-pwd:).*/, `$1${iceParameters.icePwd}`)
        .replace(/(a=fingerprint:sha-256 ).*/, `$1${dtlsParameters.fingerprints[0].fingerprint}`)
        .replace(/a=setup:.*/, 'a=setup:active')
      await connection.setRemoteDescription({ type: 'answer', sdp })
    },

    async lead(from: number | undefined, to: number) {
      const line = lines.get(to)!
      line.source?.disconnect(line.output)
      line.source = from === undefined ? undefined : lines.get(from)!.input
      line.source?.connect(line.output)
    },
  }
}
