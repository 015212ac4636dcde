/** The file behind an address that `URL.createObjectURL` has given. */
export async function fileAt(address: string): Promise<File> {
  const picture = await (await fetch(address)).blob()
  return new File([picture], `picture.${picture.type.split('/')[1]}`, { type: picture.type })
}
