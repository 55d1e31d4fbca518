import { type Ref, useImperativeHandle, useRef } from 'react'
import type { BaseModalHandle } from '../../navigation/BaseModal'

/** Returns the handle of a dialog's `BaseModal`, and exposes it to the owner by `ref`. */
export function useDialog(ref?: Ref<BaseModalHandle>) {
  const modal = useRef<BaseModalHandle>(null)
  useImperativeHandle(ref, () => ({ hide: after => modal.current?.hide(after) }), [])
  /** Returns a handler that closes the dialog, then calls `after`. */
  const hideThen = (after?: () => void) => () => modal.current?.hide(after)
  return { modal, hideThen }
}
