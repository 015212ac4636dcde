/* What the house's own pages share: the language, a title bar for those that stand alone, coins and packages. */
const query = new URLSearchParams(location.search)
const language = query.get('language') ?? 'en'
const arabic = {
  Wallet: 'المحفظة',
  'My coins': 'رصيد الكوينز',
  'Top up': 'شحن',
  'Add coins': 'أضف كوينز',
  'Payment details': 'تفاصيل الدفع',
  'Invite friends': 'ادعُ أصدقاءك',
  'Share invitation': 'مشاركة الدعوة',
  'Play together, earn together': 'العبوا معًا واربحوا معًا',
  'You get 100 coins for each friend who comes.': 'تحصل على 100 كوينز عن كل صديق ينضم.',
  'User level': 'مستوى المستخدم',
  'Customer service': 'خدمة العملاء',
  Back: 'رجوع',
  'Work with us': 'اعمل معنا',
  Join: 'انضمام',
  Records: 'السجل',
  'Heads or tails': 'صورة أم كتابة',
  Close: 'إغلاق',
  Heads: 'صورة',
  Tails: 'كتابة',
  Toss: 'ارمِ العملة',
  'More coins': 'المزيد من الكوينز',
  'Recharge discount': 'خصم الشحن',
  'Agent wallet': 'محفظة الوكيل',
  'Wins of this room': 'أرباح هذه الغرفة',
  Activity: 'النشاط',
  'Moments of the week': 'لحظات الأسبوع',
  'The ten posts with the most hearts win 500 coins each.': 'أكثر عشرة منشورات إعجابًا يفوز كل منها بـ 500 كوينز.',
  'My moments': 'لحظاتي',
  Payment: 'الدفع',
  'To pay': 'المبلغ',
  Pay: 'ادفع',
  'No.': 'الرقم',
  Status: 'الحالة',
  Paid: 'مدفوع',
  'Not in your records': 'ليس في سجلاتك',
  Amount: 'المبلغ',
}
const t = (text) => (language === 'ar' && arabic[text]) || text
const number = (value) => Number(value).toLocaleString('en')
const element = (html) => document.createRange().createContextualFragment(html).firstElementChild
const safe = (text) => new Option(`${text ?? ''}`).innerHTML

Object.assign(document.documentElement, { lang: language, dir: language === 'ar' ? 'rtl' : 'ltr' })
document.title = t(document.title)
addEventListener('DOMContentLoaded', async () => {
  for (const one of document.querySelectorAll('[data-t]')) one.textContent = t(one.dataset.t || one.textContent)
  if (!('bar' in document.body.dataset)) return
  const bar = element(
    `<header class="bar"><button aria-label="${t('Back')}"></button><h1>${safe(document.title)}</h1></header>`,
  )
  addEventListener('scroll', () => bar.classList.toggle('lifted', scrollY > 24), { passive: true })
  bar.querySelector('button').onclick = () => ask('close')
  document.body.prepend(bar)
  const { statusBarHeight } = JSON.parse(await ask('getAppInfo'))
  document.body.style.setProperty('--status-bar', `${statusBarHeight}px`)
})

/** Shows what the user has, now and after each purchase. */
window.showCoins = async (place) => {
  const { data } = JSON.parse(await ask('apiCaller', { method: 'GET', url: '/api/revenue/purse' }))
  place.textContent = number(data.coin)
}
/** Offers the packages of coins that can be bought. */
window.showPackages = async (place, type = '') => {
  const { list } = JSON.parse(await ask('paymentList', { type }))
  for (const { id, coinAmount, dollarAmount } of list) {
    const pile = coinAmount < 3000 ? 'coin' : coinAmount < 20_000 ? 'coins' : 'pile'
    const button = element(
      `<button><i class="${pile}"></i><b>${number(coinAmount)}</b><span dir="ltr">$ ${(dollarAmount / 100).toFixed(2)}</span></button>`,
    )
    button.onclick = () => ask('paymentCaller', { skuID: id, coinAmount, type })
    place.append(button)
  }
}
