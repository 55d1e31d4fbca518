import { type Ref, useImperativeHandle, useRef } from 'react'
import type { BaseModalHandle } from '../../navigation/BaseModal'

/** A dialog's hold on the layer it is drawn in; its owner gets the same. */
export function useDialog(ref?: Ref<BaseModalHandle>) {
  const modal = useRef<BaseModalHandle>(null)
  useImperativeHandle(ref, () => ({ hide: after => modal.current?.hide(after) }), [])
  /** A handler that lets the dialog leave first. */
  const hideThen = (after?: () => void) => () => modal.current?.hide(after)
  return { modal, hideThen }
}
