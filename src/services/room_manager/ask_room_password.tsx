import { tr } from '../../utils/translate'
import { VomoGeneralDialog } from '../../widgets/vomo_general_dialog'

/** Asks for a room's password until it is right, which `tryPassword` tells, or the user gives up. */
export function askRoomPassword(tryPassword: (password: string) => Promise<boolean>): void {
  let password = ''
  void VomoGeneralDialog.show({
    tag: 'room_password',
    headline: tr('Enter the room'),
    subtitle: (
      <input
        className="mt-6 mb-24 h-48 w-160 rounded-w-12 bg-white/10 text-center text-white tracking-[0.5em] sp-18"
        aria-label={tr('Please enter the password')}
        placeholder="••••"
        inputMode="numeric"
        maxLength={4}
        onChange={({ target }) => {
          password = target.value
        }}
      />
    ),
    onConfirm: async (close) => {
      if (await tryPassword(password)) close()
    },
  })
}
