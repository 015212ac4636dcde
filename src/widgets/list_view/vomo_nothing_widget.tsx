import { VomoEmptyDataWidget } from './vomo_empty_data_widget'

/** View for an empty list of users or search results. */
export const VomoNothingWidget = () => <VomoEmptyDataWidget image="assets/images/default_nothing_placeholder.webp" />
