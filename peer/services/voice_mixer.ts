import type { Address } from './voice_service'

interface Line {
  readonly connection: RTCPeerConnection
  /** Sound that is sent to this user. */
  readonly output: MediaStreamAudioDestinationNode
  source?: AudioNode | undefined
  /** Sound that comes from this user. */
  input?: AudioNode
}

/** Runs in a browser page. It receives the sound of all users, and sends the sound of one user to another. */
export function createVoiceMixer() {
  const studio = new AudioContext()
  const lines = new Map<number, Line>()
  return {
    async open(number: number): Promise<Address> {
      await navigator.mediaDevices.getUserMedia({ audio: true }) // otherwise, browsers hide their address
      const connection = new RTCPeerConnection()
      const line: Line = { connection, output: studio.createMediaStreamDestination() }
      lines.set(number, line)
      const { stream } = line.output
      connection.addTransceiver(stream.getTracks()[0]!, { direction: 'sendrecv', streams: [stream] })
      connection.ontrack = ({ track }) => {
        const sound = new MediaStream([track])
        const player = new Audio()
        Object.assign(player, { srcObject: sound, muted: true })
        void player.play() // without a player, no sound arrives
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

    /**
     * Completes a connection. The package sends no session description, only the values that differ from our own one.
     */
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

    async connectLines(from: number | undefined, to: number) {
      const line = lines.get(to)!
      line.source?.disconnect(line.output)
      line.source = from === undefined ? undefined : lines.get(from)!.input
      line.source?.connect(line.output)
    },
  }
}
