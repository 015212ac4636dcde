import { setting } from '../settings'
import { startCrowd } from './crowd'
import { startPeer } from './server'
import { PASSWORD, SMS_CODE } from './world/accounts'

const { origin } = await startPeer(Number(setting('PEER_PORT')))
startCrowd()
console.log(`Vomo is at ${origin}
Sign in with +966 5550001 or 5550002 (up to 5550024) and the password ${PASSWORD}, or with a new number and the code ${SMS_CODE}.`)
