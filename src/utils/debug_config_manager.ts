import { SpUtil } from './sp_util'

const PROXY = 'debug_network_proxy'
const HTTP = 'debug_enable_http_key'
const IM_LOGIN_FAILURE = 'debug_tim_login_failure'

const { DEV } = import.meta.env
const stored = async (key: string) => DEV && SpUtil.getBool(key, false)

/** Settings of the debug page. Only development builds use them. */
export const DebugConfigManager = {
  proxy: async () => (DEV ? SpUtil.getString(PROXY, '') : ''),
  http: () => stored(HTTP),
  imLoginFailureTest: () => stored(IM_LOGIN_FAILURE),
  setProxy: (proxy: string) => SpUtil.setString(PROXY, proxy),
  setHttp: (isOn: boolean) => SpUtil.setBool(HTTP, isOn),
  setImLoginFailureTest: (isOn: boolean) => SpUtil.setBool(IM_LOGIN_FAILURE, isOn),
}
