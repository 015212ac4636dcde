import { type ReactNode, useEffect, useState } from 'react'
import { overlay } from '#/overlay/overlay'
import { SettingElement, SettingSwitch, settingBlock } from '#/pages/settings/setting_element'
import { shell } from '#/platform/shell'
import { DebugConfigManager } from '#/utils/debug_config_manager'
import { VomoUploadLog } from '#/utils/logger/vomo_upload_log'
import { wait } from '#/utils/wait'
import { VomoSimpleLightTextButton } from '#/widgets/buttons/vomo_simple_light_text_button'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { debugTools, isForDevelopers } from './debug_tools'

/** Tools for developers, such as the proxy and the log upload. No button opens this page, and it isn't translated. */
export const VomoDebugPage = () => (
  <VomoCommonBGView>
    <VomoSimpleAppBar titleStr="DEBUG" />
    <div className="flex min-h-0 grow flex-col gap-16 overflow-y-auto py-16">
      <ProxySettingWidget />
      <div className={settingBlock}>
        <Switch label="http" read={DebugConfigManager.http} write={DebugConfigManager.setHttp} />
        <Switch
          label="imLoginFailureTest"
          read={DebugConfigManager.imLoginFailureTest}
          write={DebugConfigManager.setImLoginFailureTest}
        />
      </div>
      <nav className={settingBlock}>
        <SettingElement title="Upload Log" onTap={VomoUploadLog.uploadLog} />
        <SettingElement title="Long link panel" onTap={showLongLink} />
        {isForDevelopers() &&
          debugTools.map(({ name, open }) => <SettingElement key={name} title={name} onTap={open} />)}
      </nav>
    </div>
  </VomoCommonBGView>
)

const showLongLink = async () =>
  (await import('#/voice_debug_panel/long_link_debug_panel')).LongConnectionDebugOverlay.toggle()

function ProxySettingWidget() {
  const [proxy, setProxy] = useState('')
  useEffect(() => void DebugConfigManager.proxy().then(setProxy), [])
  const apply = async (proxy: string) => {
    setProxy(proxy)
    await DebugConfigManager.setProxy(proxy)
    await overlay.loadingWhile(wait(5000), undefined, 'mandatory')
    await shell.exit()
    location.reload() // in a browser, `exit` does nothing
  }
  return (
    <section className="flex flex-col gap-12 px-16">
      <h2 className="font-semibold sp-24">Network Setting</h2>
      <input
        aria-label="Proxy"
        value={proxy}
        placeholder="192.168.0.1:8888"
        className="h-52 rounded-w-12 bg-white/10 px-16 sp-14 placeholder:text-white/60"
        onChange={({ target }) => setProxy(target.value)}
      />
      <div className="flex gap-12">
        <Button onClick={() => apply('')}>Delete</Button>
        <Button onClick={() => proxy && apply(proxy)}>Apply</Button>
      </div>
    </section>
  )
}

const Button = ({ children, onClick }: { children: ReactNode; onClick: () => void }) => (
  <VomoSimpleLightTextButton className="h-44 grow rounded-w-12 bg-white/10 font-semibold sp-14" onClick={onClick}>
    {children}
  </VomoSimpleLightTextButton>
)

interface SwitchProps {
  label: string
  read: () => Promise<boolean>
  write: (isOn: boolean) => Promise<unknown>
}

function Switch({ label, read, write }: SwitchProps) {
  const [isOn, setOn] = useState(false)
  useEffect(() => void read().then(setOn), [read])
  const change = async (isOn: boolean) => {
    await write(isOn)
    setOn(isOn)
  }
  return <SettingSwitch label={label} value={isOn} onChanged={change} />
}
