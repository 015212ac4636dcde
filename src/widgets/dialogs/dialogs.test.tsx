// @vitest-environment jsdom
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { afterEach, expect, test, vi } from 'vitest'
import { AttestationTagInfo } from '#/model/me/user_details'
import { overlay } from '#/overlay/overlay'
import { OverlayHost } from '#/overlay/overlay_host'
import { pickPartyDate } from '#/widgets/page_custom_date_picker/vomo_party_date_picker'
import { showTagPicDialog } from '#/widgets/user/vomo_user_tags_widget'
import { VomoActionSheetDialog } from './vomo_action_sheet_dialog'
import { VomoGeneralDialog } from './vomo_general_dialog'
import { VomoGeneralSheetDialog } from './vomo_general_sheet_dialog'
import { VomoMessagePopUp } from './vomo_message_popup'

const root = createRoot(document.body)
flushSync(() => root.render(<OverlayHost overlay={overlay} loading={() => null} children={null} />))
afterEach(() => overlay.dismissAll({ force: true }))

const dialogs = () => [...document.querySelectorAll('[role=dialog]:not([inert])')]
const texts = () => dialogs().map(({ textContent }) => textContent)
const shield = () => document.querySelector('[data-untouchable]')
const buttons = () => dialogs().flatMap((dialog) => [...dialog.querySelectorAll('button')])
async function tap(text: string) {
  await vi.waitFor(() =>
    buttons()
      .find((button) => button.textContent === text)!
      .click(),
  )
  await new Promise((resolve) => setTimeout(resolve))
}

test('a general dialog stays open until its action closes it', async () => {
  const dialog = VomoGeneralDialog.show<string>({ headline: 'Leave?' })
  await tap('Confirm')
  expect(texts()).toEqual(['Leave?CancelConfirm'])
  dialog.close('left')
  expect(await dialog).toBe('left')
})

test('a second general dialog replaces the first', async () => {
  const first = VomoGeneralDialog.ask({ headline: 'Leave?' })
  const second = VomoGeneralDialog.ask({ desc: 'Enter?', cancel: '', cancelWidget: 'never' })
  expect(await first).toBe(false)
  await tap('Confirm')
  expect([await second, texts()]).toEqual([true, []])
})

test('a permanent dialog can only be dismissed with `force`', async () => {
  VomoGeneralDialog.show({ headline: 'Signed out', permanent: true, tag: 'end' })
  VomoGeneralDialog.dismiss({ tag: 'end' })
  expect(overlay.isShowing('end')).toBe(true)
  VomoGeneralDialog.dismiss({ tag: 'end', force: true })
  expect(overlay.isShowing('end')).toBe(false)
})

test('a tap beside a sheet closes it, once the shield against double taps is gone', async () => {
  const sheet = overlay.show('Sheet', { alignment: 'bottom' })
  await vi.waitFor(() => expect(texts()).toEqual(['Sheet']))
  expect(shield()!.compareDocumentPosition(dialogs()[0]!)).toBe(Node.DOCUMENT_POSITION_PRECEDING) // it is on top
  await vi.waitFor(() => expect(shield()).toBeNull())
  for (const type of ['pointerdown', 'click'])
    dialogs()[0]!.previousElementSibling!.dispatchEvent(new MouseEvent(type, { bubbles: true }))
  expect(await sheet).toBeUndefined()
  await vi.waitFor(() => expect(dialogs()).toEqual([]))
  expect(shield()).toBeNull() // the next tap is meant for the page
})

test('if a dialog closes without a tap, the page ignores the taps that were aimed at it', async () => {
  const wheel = overlay.show('Join')
  await vi.waitFor(() => expect(texts()).toEqual(['Join']))
  await vi.waitFor(() => expect(shield()).toBeNull())
  wheel.close()
  await vi.waitFor(() => expect(dialogs()).toEqual([]))
  expect(shield()).not.toBeNull()
})

test('the page ignores taps just after an action, because rows may have moved up', async () => {
  await vi.waitFor(() => expect(shield()).toBeNull())
  const action = new Promise((resolve) => setTimeout(resolve, 50))
  await overlay.loadingWhile(action)
  await vi.waitFor(() => expect(shield()).not.toBeNull())
})

test.each([
  ['none', undefined, 'Tips'],
  ['one', true, 'TipsOK'],
  ['row', undefined, 'TipsCancelOK'],
  ['column', true, 'TipsOKCancel'],
] as const)('a pop-up with buttons "%s" resolves with %s', async (axis, answer, shown) => {
  const popup = VomoMessagePopUp.show('Tips', axis)
  await vi.waitFor(() => expect(texts()).toEqual([shown]))
  if (axis === 'none') popup.close()
  else await tap(answer ? 'OK' : 'Cancel')
  expect(await popup).toBe(answer)
})

test('a pop-up with `onConfirmPressed` stays open after a tap', async () => {
  const leave = vi.fn()
  VomoMessagePopUp.show('Tips', 'one', { confirmTitle: 'Leave', onConfirmPressed: leave })
  await tap('Leave')
  expect([leave.mock.calls.length, texts()]).toEqual([1, ['TipsLeave']])
})

test.each([
  [['mute', 'kick'], 'kick'],
  [[], 1],
])('a sheet of choices with the values %j passes on %s and stays open', async (values, chosen) => {
  const choose = vi.fn()
  VomoGeneralSheetDialog.show(['Mute', 'Kick out'], values, choose)
  await tap('Kick out')
  expect(choose.mock.calls[0]![0]).toBe(chosen)
  await tap('Cancel')
  expect([choose.mock.calls.length, texts()]).toEqual([1, []])
})

test.each([
  [0, 'HostOK'],
  [-1, 'HostOK'],
  [+new Date('2027-03-04T15:06:07'), 'HostExpire:2027-03-04 15:06:07OK'],
])('the dialog of a certificate that expires at %i reads "%s"', async (endTime, shown) => {
  showTagPicDialog(new AttestationTagInfo({ type: 1, tagPic: '', descEn: 'Host', endTime }))
  await vi.waitFor(() => expect(texts()).toEqual([shown]))
})

test('cancelling a sheet of actions closes it and then calls `onCancel`', async () => {
  const [action, onCancel] = [vi.fn(), vi.fn(() => overlay.isShowing())]
  VomoActionSheetDialog.show([{ title: 'Mute', action }], { onCancel })
  await tap('Mute')
  expect(texts()).toEqual(['MuteCancel'])
  await tap('Cancel')
  expect([action.mock.calls.length, onCancel.mock.results[0]!.value]).toEqual([1, false])
})

test.each([
  ['2026-05-30T16:07', '2026-05-30T16:15'],
  ['2026-05-30T16:15:30', '2026-05-30T16:15'],
  ['2026-05-30T23:53', '2026-05-31T00:00'],
  ['2026-05-30T09:00', '2026-05-30T15:15'],
  ['2026-06-04T19:00', '2026-06-02T14:00'],
])('at 14:07 on 30 May, a party planned for %s is moved to %s', async (wished, starts) => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-05-30T14:07') })
  const date = pickPartyDate(new Date(wished))
  await tap('Confirm')
  await tap('Confirm')
  expect(await date).toEqual(new Date(starts))
  vi.useRealTimers()
})
