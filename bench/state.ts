// Measures a state change with 1,000 listeners.
import { StateObject } from '#/state/state_object'

class Volume extends StateObject<number> {
  build() {
    return 0
  }
}
const volume = Volume.provider('volume')()
let heard = 0
for (let i = 0; i < 1000; i++) volume.listen((next) => (heard += next))

const CHANGES = 2000
const change = () => {
  for (let i = 0; i < CHANGES; i++) volume.state++
}
change() // warms up
const start = performance.now()
change()
const micros = ((performance.now() - start) / CHANGES) * 1000
console.log(`state: a change reaches 1,000 listeners in ${micros.toFixed(0)} µs (${heard ? 'heard' : 'not heard'})`)
