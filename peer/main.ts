import { setting } from '../settings'
import { startCrowd } from './crowd'
import { startPeer } from './server'
import { PASSWORD, SMS_CODE } from './world/people/accounts'

const port = setting('PEER_PORT')
const { origin } = await startPeer(Number(port)).catch((error) => {
  if (error.code !== 'EADDRINUSE') throw error
  console.error(`Port ${port} is taken. Stop the program there, or set the variable PEER_PORT to another port.`)
  process.exit(1)
})
startCrowd()

/** `npm run dev` passes the application's address, since another server provides hot reload. */
const application = process.argv.find((argument) => argument.startsWith('http')) ?? origin
console.log(`Vomo is at ${application}
Sign in with +966 5550001 or 5550002 (up to 5550024) and the password ${PASSWORD}, or with a new number and the code ${SMS_CODE}.
To be two users who hear each other, open it in a normal and in a private window.`)
