import { LanguageSetting } from '#/services/state_manager/language_setting'
import { reportFailure } from '#/utils/report_failure'
import { type Language, tr, translation } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoSimpleLightTextButton } from '#/widgets/buttons/vomo_simple_light_text_button'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { languageNames } from './language_names'
import { settingBlock } from './setting_element'

/** Page to choose the language. The whole application changes at once. */
export const VomoLanguagePage = () => (
  <VomoCommonBGView>
    <VomoSimpleAppBar titleStr={tr('Language')} />
    <div role="radiogroup" aria-label={tr('Language')} className={`mt-8 ${settingBlock}`}>
      {(Object.entries(languageNames) as [Language, string][]).map(([language, name]) => (
        <VomoSimpleLightTextButton
          key={language}
          role="radio"
          aria-checked={language === translation.state.language}
          className="group flex h-56 w-full items-center px-16 font-semibold sp-14"
          onClick={() => choose(language)}
        >
          <span className="grow truncate text-start">
            <bdi lang={language}>{name}</bdi>
          </span>
          <AssetGenImage src="assets/images/icon_selected.webp" className="size-24 not-group-aria-checked:hidden" />
        </VomoSimpleLightTextButton>
      ))}
    </div>
  </VomoCommonBGView>
)

const choose = (language: Language) =>
  LanguageSetting.set(language).catch((error) => reportFailure('language_failed', language, error))
