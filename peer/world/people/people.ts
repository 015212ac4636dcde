import { origin } from '../../peer'

const MALE = 1
const FEMALE = 2
const CHAT = 1
const BIG_WIN = 2
const TREASURE = 3

/** The prepared users. Each has a portrait, named in the first column, and a room. */
const list = [
  ['ana', 'Ana', FEMALE, 'SA', 'I sing on Fridays', CHAT, "Ana's room", 'stage'],
  ['ben', 'Ben', MALE, 'EG', 'Football and old films', CHAT, 'ليالي القاهرة', 'city'],
  ['chloe', 'Chloe', FEMALE, 'LB', 'Coffee first', CHAT, 'Morning coffee', 'coffee'],
  ['dina', 'Dina', FEMALE, 'AE', 'كتاب وشاي وهدوء', CHAT, 'شاي وحكايات', 'tea'],
  ['emir', 'Emir', MALE, 'TR', 'Saz, code and cats', CHAT, 'Kedi kahvesi', 'coffee'],
  ['fay', 'Fay', FEMALE, 'FR', 'Every day is a party', CHAT, 'Birthday club', 'party'],
  ['gus', 'Gus', MALE, 'US', 'I remember the sixties', CHAT, 'Old songs, good company', 'vinyl'],
  ['hana', 'Hana', FEMALE, 'ID', 'Main game yuk!', BIG_WIN, 'Game night', 'games'],
  ['ivo', 'Ivo', MALE, 'MA', 'Raja forever', CHAT, 'مباراة الليلة', 'football'],
  ['jana', 'Jana', FEMALE, 'JO', 'Sun, sea, guitar', CHAT, 'Sea and sunset', 'beach'],
  ['kemal', 'Kemal', MALE, 'TR', 'Karaoke king of Kadıköy', CHAT, 'Karaoke İstanbul', 'vinyl'],
  ['lea', 'Lea', FEMALE, 'QA', 'أحب البحر', CHAT, 'سهرة الشاطئ', 'beach'],
  ['malik', 'مالك', MALE, 'SA', 'أهلاً بالجميع', CHAT, 'مجلس الصحراء', 'desert'],
  ['nora', 'Nora', FEMALE, 'KW', 'Poems before sleep', CHAT, 'شعر ومشاعر', 'poetry'],
  ['omar', 'Omar', MALE, 'EG', 'One more round', TREASURE, 'Treasure hunters', 'games'],
  ['pia', 'Pia', FEMALE, 'AE', 'Dubai, late', BIG_WIN, 'Dubai after dark', 'city'],
  ['rami', 'رامي', MALE, 'LB', 'أغني كل ليلة', CHAT, 'أغاني زمان', 'vinyl'],
  ['sara', 'سارة', FEMALE, 'OM', 'قصص حول النار', CHAT, 'Stories by the fire', 'campfire'],
  ['tarek', 'طارق', MALE, 'BH', 'الديوانية مفتوحة', CHAT, 'ديوانية الأصدقاء', 'tea'],
  ['una', 'Una', FEMALE, 'MA', 'Dance like nobody listens', CHAT, 'Afrobeat party', 'party'],
  ['vera', 'Vera', FEMALE, 'GB', 'Reads aloud', CHAT, 'The book club', 'poetry'],
  ['yusuf', 'يوسف', MALE, 'IQ', 'كرة القدم حياة', CHAT, 'كورة وبس', 'football'],
  ['zoe', 'Zoe', FEMALE, 'MA', 'Counting stars', TREASURE, 'Desert stars', 'desert'],
  ['amal', 'أمل', FEMALE, 'DZ', 'ابتسم دائماً', CHAT, 'Good vibes only', 'campfire'],
] as const

/**
 * Whether a user has registered on this peer. New users have no followers, gifts or badges, unlike the prepared ones.
 */
export const isNewcomer = (uid: number): boolean => uid > 1000 + list.length

export const people = list.map(([name, nick, gender, countryCode, userDesc, roomTypeValue, title, cover], i) => ({
  nick,
  room: { title, cover, roomTypeValue },
  /**
   * Returns the other fields of the user. It is a function because the peer's address is only known after the start.
   */
  profile: () => ({
    gender,
    countryCode,
    userDesc,
    avatar: `${origin}/demo/faces/${name}.webp`,
    birth: Date.UTC(1985 + i, i % 12, i + 1),
    createTime: Date.UTC(2024, i % 12, 1),
  }),
}))
