/* Shows the page of the customer service, or without `isAllPage` in the address, only a button that opens it. */
const greeting = t('We answer within minutes, day and night.')
document.body.innerHTML = query.has('isAllPage')
  ? `<section class="hero"><h1>${document.title}</h1><p>${greeting}</p></section>
     <a class="card" href="whatsapp://send?phone=966555000142"><div>WhatsApp<br /><small><bdi dir="ltr">+966 55 500 0142</bdi></small></div></a>`
  : `<button aria-label="${document.title}">
       <svg viewBox="0 0 56 56" fill="none" stroke="#583916" stroke-width="3" stroke-linecap="round" style="display: block">
         <circle cx="28" cy="28" r="26" fill="#eab96c" stroke="none" />
         <path d="M17 30v-3a11 11 0 0 1 22 0v3M39 34q0 7-9 7" />
         <path d="M18 30v5M38 30v5" stroke-width="7" />
       </svg>
     </button>`
if (!query.has('isAllPage')) {
  document.documentElement.style = document.body.style =
    'margin: 0; padding: 0; background: transparent; color-scheme: light'
  const page = `${location.pathname}?isAllPage=1&webviewinfo=${encodeURIComponent('{"useInappPage":1}')}`
  document.body.firstChild.onclick = () => ask('jumpNativePage', location.origin + page)
}
