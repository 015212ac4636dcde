import { useState } from 'react'
import { overlay } from '../../../../../overlay/overlay'
import { GameBulletInfo } from '../../../../../services/room_manager/gift/gift_bullet'
import { tr } from '../../../../../utils/translate'

type Name = keyof typeof GameBulletInfo

/** What each limit is about. For developers, so it isn't translated. */
const titles: Record<Name, string> = {
  smoothFps: 'Frames a second that count as smooth',
  mostCopies: 'Copies that are enough when smooth',
  smoothWaves: 'Waves of each gift from then on',
  slowFps: 'Frames a second that count as slow',
  slowWaves: 'Waves of each gift when slow',
  slowestFps: 'Frames a second below which nearly nothing flies',
  slowestWaves: 'Waves of each gift shortly above that',
  mostWaves: 'Waves in the queue',
}

/** Has developers try how much may fly at which speed. What is typed counts at once. */
export const GiftPlayConfigDialog = {
  show: () =>
    overlay.show((close) => (
      <div className="max-h-9/10 w-365 overflow-y-auto rounded-w-16 bg-white p-16 text-black sp-14">
        {(Object.keys(titles) as Name[]).map((name) => (
          <Limit key={name} name={name} />
        ))}
        <button className="h-44 w-full font-semibold" onClick={() => close()}>
          {tr('Confirm')}
        </button>
      </div>
    )),
}

function Limit({ name }: { name: Name }) {
  const [value, setValue] = useState(`${GameBulletInfo[name]}`)
  return (
    <label className="flex items-center gap-8 py-6">
      <span className="grow">{titles[name]}</span>
      <input
        inputMode="numeric"
        maxLength={12}
        value={value}
        className="w-80 rounded-w-8 border border-black/30 p-8"
        onChange={({ target }) => {
          setValue(target.value)
          GameBulletInfo[name] = Number.parseInt(target.value) || 0
        }}
      />
    </label>
  )
}
