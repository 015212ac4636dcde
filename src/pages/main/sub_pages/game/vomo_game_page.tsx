export const VomoGamePage = () => <p className="m-auto">VomoGamePage</p>
