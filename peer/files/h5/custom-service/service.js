// A small way in, which stands over other pages, or the whole page that it leads to.
const isWhole = new URLSearchParams(location.search).has('isAllPage')
document.body.style = 'margin: 0; background: transparent'
document.body.innerHTML = isWhole
  ? `<h1>${document.title}</h1>`
  : `<a href="?isAllPage=1" target="_blank" aria-label="${document.title}">
       <svg viewBox="0 0 56 56" fill="none" stroke="#583916" stroke-width="3" stroke-linecap="round" style="display: block">
         <circle cx="28" cy="28" r="26" fill="#eab96c" stroke="none" />
         <path d="M17 30v-3a11 11 0 0 1 22 0v3M39 34q0 7-9 7" />
         <path d="M18 30v5M38 30v5" stroke-width="7" />
       </svg>
     </a>`
