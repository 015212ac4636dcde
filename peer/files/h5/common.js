/* Shared by our own web pages: translations, a title bar for pages without one, the balance, and packages of coins. */
const query = new URLSearchParams(location.search)
const language = query.get('language') ?? navigator.language.slice(0, 2)
const languages = ['ar', 'tr', 'id']
const words = {
  Wallet: ['المحفظة', 'Cüzdan', 'Dompet'],
  'My coins': ['رصيد الكوينز', 'Jetonlarım', 'Koinku'],
  'My diamonds': ['رصيد الألماس', 'Elmaslarım', 'Berlianku'],
  'Exchange to USD': ['التحويل إلى دولار', 'Dolara çevir', 'Tukar ke USD'],
  'Top up': ['شحن', 'Jeton yükle', 'Isi ulang'],
  'Add coins': ['أضف كوينز', 'Jeton ekle', 'Tambah koin'],
  'Payment details': ['تفاصيل الدفع', 'Ödeme bilgileri', 'Detail pembayaran'],
  'Invite friends': ['ادعُ أصدقاءك', 'Arkadaşlarını davet et', 'Undang teman'],
  'Share invitation': ['مشاركة الدعوة', 'Daveti paylaş', 'Bagikan undangan'],
  'Play together, earn together': [
    'العبوا معًا واربحوا معًا',
    'Birlikte oyna, birlikte kazan',
    'Main bareng, untung bareng',
  ],
  'You get 100 coins for each friend who comes.': [
    'تحصل على 100 كوينز عن كل صديق ينضم.',
    'Gelen her arkadaşın için 100 jeton kazanırsın.',
    'Kamu dapat 100 koin untuk setiap teman yang bergabung.',
  ],
  'User level': ['مستوى المستخدم', 'Kullanıcı seviyesi', 'Level pengguna'],
  'Customer service': ['خدمة العملاء', 'Müşteri hizmetleri', 'Layanan pelanggan'],
  Back: ['رجوع', 'Geri', 'Kembali'],
  'Work with us': ['اعمل معنا', 'Bizimle çalış', 'Kerja bareng kami'],
  Join: ['انضمام', 'Katıl', 'Gabung'],
  Records: ['السجل', 'Kayıtlar', 'Riwayat'],
  'Heads or tails': ['صورة أم كتابة', 'Yazı tura', 'Angka atau gambar'],
  Close: ['إغلاق', 'Kapat', 'Tutup'],
  Heads: ['صورة', 'Tura', 'Gambar'],
  Tails: ['كتابة', 'Yazı', 'Angka'],
  Toss: ['ارمِ العملة', 'Parayı at', 'Lempar'],
  'More coins': ['المزيد من الكوينز', 'Daha fazla jeton', 'Tambah koin'],
  'Recharge discount': ['خصم الشحن', 'Yükleme indirimi', 'Diskon isi ulang'],
  'Agent wallet': ['محفظة الوكيل', 'Temsilci cüzdanı', 'Dompet agen'],
  'Wins of this room': ['أرباح هذه الغرفة', 'Bu odanın kazançları', 'Kemenangan room ini'],
  Activity: ['النشاط', 'Etkinlik', 'Aktivitas'],
  'Moments of the week': ['لحظات الأسبوع', 'Haftanın anları', 'Momen minggu ini'],
  'The ten posts with the most hearts win 500 coins each.': [
    'أكثر عشرة منشورات إعجابًا يفوز كل منها بـ 500 كوينز.',
    'En çok kalp alan on gönderinin her biri 500 jeton kazanır.',
    'Sepuluh postingan dengan hati terbanyak masing-masing dapat 500 koin.',
  ],
  'My moments': ['لحظاتي', 'Anlarım', 'Momenku'],
  Payment: ['الدفع', 'Ödeme', 'Pembayaran'],
  'To pay': ['المبلغ', 'Ödenecek tutar', 'Total bayar'],
  Pay: ['ادفع', 'Öde', 'Bayar'],
  'No.': ['الرقم', 'No.', 'No.'],
  Status: ['الحالة', 'Durum', 'Status'],
  Paid: ['مدفوع', 'Ödendi', 'Lunas'],
  'Not in your records': ['ليس في سجلاتك', 'Kayıtlarında yok', 'Tidak ada di riwayatmu'],
  Amount: ['المبلغ', 'Tutar', 'Jumlah'],
  'Your voice, your income': ['صوتك مصدر دخلك', 'Sesin kazancın olsun', 'Suaramu, penghasilanmu'],
  'Bring hosts to Vomo and share what they earn.': [
    'أحضر المضيفين إلى Vomo وشاركهم أرباحهم.',
    "Vomo'ya yayıncı getir, kazançlarından pay al.",
    'Ajak host ke Vomo dan dapatkan bagian dari hasil mereka.',
  ],
  'Invite hosts': ['ادعُ المضيفين', 'Yayıncı davet et', 'Undang host'],
  'Each of them gets a room and a guide.': [
    'يحصل كل منهم على غرفة ومرشد.',
    'Her biri bir oda ve bir rehber alır.',
    'Masing-masing dapat room dan pemandu.',
  ],
  'Help them grow': ['ساعدهم على النجاح', 'Büyümelerine yardım et', 'Bantu mereka berkembang'],
  'Events, gifts and badges come from us.': [
    'الفعاليات والهدايا والأوسمة علينا.',
    'Etkinlikler, hediyeler ve rozetler bizden.',
    'Acara, gift, dan lencana dari kami.',
  ],
  'Get your share': ['احصل على حصتك', 'Payını al', 'Ambil bagianmu'],
  'It is paid into your wallet every week.': [
    'تصل إلى محفظتك كل أسبوع.',
    'Her hafta cüzdanına yatar.',
    'Masuk ke dompetmu setiap minggu.',
  ],
  '7% more coins': ['كوينز أكثر بنسبة \u20667%\u2069', '%7 daha fazla jeton', 'Koin 7% lebih banyak'],
  'For each recharge with a local payment method.': [
    'مع كل شحن بوسيلة دفع محلية.',
    'Yerel ödeme yöntemiyle yaptığın her yüklemede.',
    'Untuk setiap isi ulang dengan metode pembayaran lokal.',
  ],
  'Users who send gifts, talk and come back each day level up. You never lose a level.': [
    'من يرسل الهدايا ويتحدث ويعود كل يوم يرتقي، ولا يخسر مستواه أبدًا.',
    'Hediye gönderen, konuşan ve her gün gelen yükselir. Seviye hiç düşmez.',
    'Yang mengirim gift, mengobrol, dan kembali setiap hari akan naik. Level tidak pernah turun.',
  ],
  'Highest level': ['أعلى مستوى لك', 'En yüksek seviyen', 'Level tertinggimu'],
  Wealth: ['الثروة', 'Servet', 'Kekayaan'],
  Charm: ['الجاذبية', 'Cazibe', 'Pesona'],
  Activeness: ['النشاط', 'Aktiflik', 'Keaktifan'],
  'What levels bring': ['مزايا المستويات', 'Seviyelerin getirdikleri', 'Keuntungan level'],
  'A badge beside the name': ['وسام بجانب الاسم', 'Adının yanında rozet', 'Lencana di samping nama'],
  'A colored chat bubble': ['فقاعة دردشة ملوّنة', 'Renkli sohbet balonu', 'Balon chat berwarna'],
  'An entrance of your own': ['دخول خاص بك', 'Sana özel giriş', 'Efek masukmu sendiri'],
  'Everything, and a golden name': ['كل ما سبق واسم ذهبي', 'Hepsi ve altın renkli ad', 'Semuanya, plus nama emas'],
  'Join me on Vomo!': ['انضم إليّ على Vomo!', "Vomo'da bana katıl!", 'Gabung denganku di Vomo!'],
  'We answer within minutes, day and night.': [
    'نرد خلال دقائق، ليلًا ونهارًا.',
    'Gece gündüz, birkaç dakika içinde yanıtlarız.',
    'Kami menjawab dalam hitungan menit, siang dan malam.',
  ],
  'Lucky Wheel': ['عجلة الحظ', 'Şans Çarkı', 'Roda Hoki'],
  'Whoever joins pays the same stake.': [
    'يدفع كل من ينضم المبلغ نفسه.',
    'Katılan herkes aynı tutarı öder.',
    'Semua yang ikut membayar taruhan yang sama.',
  ],
  'One player is out after each turn of the wheel.': [
    'كل دورة للعجلة تُخرج لاعبًا واحدًا.',
    'Çarkın her dönüşünde bir oyuncu elenir.',
    'Setiap putaran roda mengeluarkan satu pemain.',
  ],
  'The last one takes nine tenths of all stakes.': [
    'آخر لاعب يبقى يأخذ تسعة أعشار المبلغ كله.',
    'Sona kalan, toplanan tutarın onda dokuzunu alır.',
    'Yang terakhir mendapat sembilan persepuluh dari semua taruhan.',
  ],
  'Come to Vomo': ['تعال إلى Vomo', "Vomo'ya gel", 'Ayo ke Vomo'],
  'Rooms full of voices, day and night.': [
    'غرف مليئة بالأصوات، ليلًا ونهارًا.',
    'Gece gündüz seslerle dolu odalar.',
    'Room penuh suara, siang dan malam.',
  ],
  'Open Vomo': ['افتح Vomo', "Vomo'yu aç", 'Buka Vomo'],
  'VIP rules': ['قواعد VIP', 'VIP kuralları', 'Aturan VIP'],
  'VIP lasts thirty days, and can be renewed at any time.': [
    'يستمر كل VIP ثلاثين يومًا، ويمكن تمديده في أي وقت.',
    'Her VIP otuz gün sürer ve istediğin zaman uzatılabilir.',
    'Setiap VIP berlaku tiga puluh hari dan bisa diperpanjang kapan saja.',
  ],
  'Frames, bubbles and entrances are yours while it lasts.': [
    'الإطارات والفقاعات وتأثيرات الدخول لك طوال مدته.',
    'Çerçeveler, balonlar ve giriş efektleri bu süre boyunca senin.',
    'Bingkai, balon, dan efek masuk jadi milikmu selama masa berlakunya.',
  ],
  'A higher VIP takes the place of a lower one.': [
    'يحل VIP الأعلى محل الأدنى.',
    'Daha yüksek VIP, düşük olanın yerini alır.',
    'VIP yang lebih tinggi menggantikan yang lebih rendah.',
  ],
  'Privacy policy': ['سياسة الخصوصية', 'Gizlilik Politikası', 'Kebijakan Privasi'],
  'What we keep': ['ما نحتفظ به', 'Neleri saklıyoruz', 'Yang kami simpan'],
  'Your phone number, your profile, and what you send in rooms and chats.': [
    'رقم هاتفك وملفك الشخصي وما ترسله في الغرف والدردشات.',
    'Telefon numaranı, profilini ve odalarla sohbetlerde gönderdiklerini.',
    'Nomor ponselmu, profilmu, dan apa yang kamu kirim di room dan chat.',
  ],
  'What it is for': ['لماذا نحتاجها', 'Ne için', 'Untuk apa'],
  'To let others find you, to keep rooms friendly, and to return what you have bought on a new phone.': [
    'ليجدك الآخرون، ولتبقى الغرف ودية، ولتستعيد ما اشتريته على هاتف جديد.',
    'Başkaları seni bulabilsin, odalar dostça kalsın ve satın aldıkların yeni telefonunda da olsun diye.',
    'Agar orang lain bisa menemukanmu, room tetap ramah, dan pembelianmu kembali di ponsel baru.',
  ],
  'Your choice': ['القرار لك', 'Seçim senin', 'Pilihanmu'],
  'You can delete your account in the settings. Everything goes with it after thirty days.': [
    'يمكنك حذف حسابك من الإعدادات. وبعد ثلاثين يومًا يُحذف معه كل شيء.',
    'Hesabını ayarlardan silebilirsin. Otuz gün sonra her şey onunla birlikte silinir.',
    'Kamu bisa menghapus akunmu di pengaturan. Semuanya ikut terhapus setelah tiga puluh hari.',
  ],
  'Terms of use': ['شروط الخدمة', 'Hizmet Şartları', 'Ketentuan Layanan'],
  'Be at least 18 years old.': ['يجب ألا يقل عمرك عن 18 عامًا.', 'En az 18 yaşında ol.', 'Berusia minimal 18 tahun.'],
  'Treat others as you would like to be treated.': [
    'عامل الآخرين كما تحب أن يعاملوك.',
    'Başkalarına, sana davranılmasını istediğin gibi davran.',
    'Perlakukan orang lain sebagaimana kamu ingin diperlakukan.',
  ],
  "Coins and gifts have no value outside of Vomo, and can't be returned.": [
    'لا قيمة للكوينز والهدايا خارج Vomo، ولا يمكن استرجاعها.',
    'Jetonların ve hediyelerin Vomo dışında değeri yoktur ve iade edilmez.',
    'Koin dan gift tidak bernilai di luar Vomo dan tidak bisa dikembalikan.',
  ],
  'Users who break these rules may be silenced or banned.': [
    'من يخالف هذه القواعد قد يُمنع من الكتابة أو يُحظر.',
    'Bu kurallara uymayana yazma yasağı verilebilir veya hesabı yasaklanabilir.',
    'Pelanggar aturan ini bisa dilarang chat atau diblokir.',
  ],
}
const t = (text) => words[text]?.[languages.indexOf(language)] ?? text
const number = (value) => Number(value).toLocaleString('en')
const element = (html) => document.createRange().createContextualFragment(html).firstElementChild
const safe = (text) => new Option(`${text ?? ''}`).innerHTML

Object.assign(document.documentElement, { lang: language, dir: language === 'ar' ? 'rtl' : 'ltr' })
document.title = t(document.title)
// After a click into the page, key presses reach only the page and not the application. So it handles Escape, too.
addEventListener('keydown', ({ key }) => key === 'Escape' && ask('close'))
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

/** Returns the data of a GET endpoint. Without data, it tries again every 3 seconds. */
window.read = async (url, param = null) => {
  const { data } = JSON.parse(await ask('apiCaller', { method: 'GET', url, param }))
  if (data) return data
  await new Promise((go) => setTimeout(go, 3000))
  return read(url, param)
}
/** Shows the user's balance in an element. */
window.showCoins = async (place, currency = 'coin') => {
  place.textContent = number((await read('/api/revenue/purse'))[currency])
}
/** Adds a button for each package of coins that can be bought. */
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
