import { VomoEmptyDataWidget } from './vomo_empty_data_widget'

/**
 * View for an empty list, with another picture than `VomoEmptyDataWidget`. Mostly used for users and search results.
 */
export const VomoNothingWidget = () => <VomoEmptyDataWidget image="assets/images/default_nothing_placeholder.webp" />
