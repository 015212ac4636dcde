/** Returns an example with a button for each label. Each button opens something. */
export const buttons = (ways: Readonly<Record<string, () => unknown>>) => () => (
  <div className="flex flex-wrap gap-8">
    {Object.entries(ways).map(([label, open]) => (
      <button key={label} className="rounded-w-8 bg-white/10 px-12 py-8 sp-14" onClick={open}>
        {label}
      </button>
    ))}
  </div>
)
