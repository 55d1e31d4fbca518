import { useRef } from 'react'
import type { BaseModalHandle } from '../navigation/BaseModal'
import { Router } from '../navigation/Router'

/** A navigation modal's way out: it fades, then its screen closes, and only then follows what it was opened for. */
export function useNavigationModal(componentId = '') {
  const modal = useRef<BaseModalHandle>(null)
  const close = (after?: () => void) =>
    modal.current?.hide(async () => {
      await Router.dismissModalAction(componentId)
      after?.()
    })
  return { modal, close }
}
