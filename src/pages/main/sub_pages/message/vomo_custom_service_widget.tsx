import { lazyPage } from '#/router/lazy_page'
import { CommonUtils } from '#/utils/links/common_utils'
import { customerServiceUrl } from '#/utils/links/link_handle'
import { tr, translation } from '#/utils/translate'
import { importWhenIdle } from '#/utils/wait'

const EmbeddedWebPage = lazyPage(
  async () => (await importWhenIdle(() => import('#/pages/browser/embedded_web_page'))).EmbeddedWebPage,
)

/** Button that opens the customer service. The button is an embedded web page, which decides how it looks. */
export const VomoCustomServiceWidget = () => (
  <EmbeddedWebPage
    title={tr('Customer service')}
    url={CommonUtils.changeToURL(customerServiceUrl(), { language: translation.state.language })}
  />
)
