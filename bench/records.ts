// Compares the time for reading a complete user record with that for parsing its JSON.
import { readFileSync } from 'node:fs'
import { BaseUserInfo } from '#/model/me/base_user_info'

const replies = readFileSync('src/model/replies.txt', 'utf8')
/** Returns the example response for a record. */
const example = (name: string) =>
  JSON.parse(new RegExp(` ${name} (.+?)\n(?=\\S)`, 's').exec(replies)![1]!.replaceAll('?":', '":'))
const prop = example('UserPropInfoDTOUserPropInfoDTO')
const text = JSON.stringify({
  ...example('BaseUserInfo'),
  userLevel: example('UserLevel'),
  tagPicInfos: [example('AttestationTagInfo'), example('AttestationTagInfo')],
  userIdentityAuthenticationList: [example('UserIdentityAuthenticationDTO')],
  ...{
    avatarWidget: prop,
    bubble: prop,
    vehicle: prop,
    ripple: prop,
    background: prop,
    specialEffects: prop,
    card: prop,
  },
})

/** Returns the median duration of `work` in microseconds. */
function time(work: () => unknown): number {
  const runs = Array.from({ length: 100 }, () => {
    const start = performance.now()
    for (let i = 0; i < 200; i++) work()
    return (performance.now() - start) * 5
  })
  return runs.sort((a, b) => a - b)[50]!
}
const parsed = time(() => JSON.parse(text))
const read = time(() => BaseUserInfo.fromJson(JSON.parse(text)))
const goal = 2 * parsed + 20
console.log(
  `records: a user is read in ${read.toFixed(0)} µs, parsed in ${parsed.toFixed(0)} µs (goal: ${goal.toFixed(0)} µs)`,
)
