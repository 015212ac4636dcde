import { useState } from 'react'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import { ask } from '#/services/actions'
import { tr } from '#/utils/translate'
import { findUser } from './find_user'
import { NumberForm } from './number_form'

interface Props {
  onFound: (user: BaseUserInfo) => void
  /** Finds a user by the number that was entered, or returns an error message to show. */
  find?: (id: number) => Promise<BaseUserInfo | string>
}

/** Form to find a user by their number. */
export function UserSearch({ onFound, find = findUser }: Props) {
  const [error, setError] = useState('')
  const search = async (id: number) => {
    setError('')
    const found = await ask(find(id))
    if (typeof found === 'string') setError(found)
    else if (found) onFound(found)
  }
  return <NumberForm hint={tr('Input User ID')} action={tr('Search')} error={error} onSubmit={search} />
}
