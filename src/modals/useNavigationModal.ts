import { useRef } from 'react'
import type { BaseModalHandle } from '../navigation/BaseModal'
import { Router } from '../navigation/Router'

/** Returns `close`, which fades the modal out, removes its screen, and then calls `after`. */
export function useNavigationModal(componentId = '') {
  const modal = useRef<BaseModalHandle>(null)
  const close = (after?: () => void) =>
    modal.current?.hide(async () => {
      await Router.dismissModalAction(componentId)
      after?.()
    })
  return { modal, close }
}
