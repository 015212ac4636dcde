import type { Page } from 'playwright-core'

const controls = ['button', 'link', 'textbox', 'checkbox', 'switch', 'tab', 'spinbutton', 'dialog']

/** Returns the roles of all controls that have no name for screen readers. */
export async function unnamedControls(page: Page): Promise<string[]> {
  const inspector = await page.context().newCDPSession(page)
  const { nodes } = await inspector.send('Accessibility.getFullAXTree')
  const roles = nodes.flatMap(({ ignored, role, name }) => (ignored || name?.value ? [] : `${role?.value}`))
  return roles.filter((role) => controls.includes(role))
}
