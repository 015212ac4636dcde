export const VomoMePage = () => <p className="m-auto">VomoMePage</p>
