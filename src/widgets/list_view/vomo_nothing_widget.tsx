import { VomoEmptyDataWidget } from './vomo_empty_data_widget'

/** The empty view of lists of people, and of what is searched for. */
export const VomoNothingWidget = () => <VomoEmptyDataWidget image="assets/images/default_nothing_placeholder.webp" />
