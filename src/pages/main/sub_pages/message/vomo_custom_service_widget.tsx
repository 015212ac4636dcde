import { CommonUtils } from '../../../../utils/common_utils'
import { customerServiceUrl } from '../../../../utils/link_handle'
import { tr, translation } from '../../../../utils/translate'

/** The way to our support. How it looks, and where it leads, is up to its own web page. */
export const VomoCustomServiceWidget = () => (
  <iframe
    title={tr('Customer service')}
    src={CommonUtils.changeToURL(customerServiceUrl(), { language: translation.state.language })}
    className="size-full"
  />
)
