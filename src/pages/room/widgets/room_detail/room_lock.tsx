import { useEffect, useState } from 'react'
import { askRoomPassword } from '#/services/room_manager/dialogs/vomo_voice_room_pwd_dialog'
import { roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { useWatch } from '#/state/use_state_object'
import { CryptUtil } from '#/utils/crypt_util'
import { tr } from '#/utils/translate'
import { VomoCustomSwitch } from '#/widgets/buttons/vomo_custom_switch'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'

/** A switch that locks the room with a password. It shows the state that the server last reported. */
export function RoomLock({ roomId }: { roomId: string }) {
  const { roomLock = false, roomPasswd = '' } = useWatch(roomInfoDataProvider(roomId)).value?.detailInfo ?? {}
  const password = useDecrypted(roomPasswd)
  const shown = `${tr('password')}: ${password}`

  const lock = () =>
    askRoomPassword(
      async (password) =>
        password.length === 4 &&
        roomInfoDataProvider(roomId).saveRoomInfoEdit({
          roomLock: true,
          roomPasswd: await CryptUtil.encrypt(password),
        }),
      { title: tr('Lock'), hint: tr('Please enter a 4-digit password') },
    )
  const unlock = () =>
    VomoGeneralDialog.show({
      headline: tr('Unlock'),
      desc: `${tr('Sure to unlock your room?')}\n${password && shown}`,
      buttonAxis: 'vertical',
      onConfirm: async (close) => {
        if (await roomInfoDataProvider(roomId).saveRoomInfoEdit({ roomLock: false, roomPasswd: '' })) close()
      },
    })
  return (
    <div className="flex h-48 items-center gap-6 sp-14">
      {tr('Room Lock')}
      {roomLock && password && <span className="text-white/60 sp-12">({shown})</span>}
      <span className="grow" />
      <VomoCustomSwitch
        value={roomLock}
        label={tr('Room Lock')}
        onChanged={(isOn) => void (isOn ? lock() : unlock())}
      />
    </div>
  )
}

/** Decrypts a text. Returns an empty string until that is done, and also if it fails. */
function useDecrypted(token: string): string {
  const [opened, setOpened] = useState({ token: '', text: '' })
  useEffect(() => {
    if (token)
      CryptUtil.decrypt(token).then(
        (text) => setOpened({ token, text }),
        () => {}, // no password is shown then
      )
  }, [token])
  return opened.token === token ? opened.text : ''
}
