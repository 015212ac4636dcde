export const VomoOldHomePage = () => <p className="m-auto">VomoOldHomePage</p>
