import { makeAutoObservable, observableRef } from 'mobx'
import { Keyboard } from 'react-native'
import { LoadingManager } from '../../../components/LoadingManager'
import type { HelpConfig } from '../../../services/roles/form/RoleForm'

export interface SheetOption {
  title: string
  diamonds?: number
  subtitle?: string
  disabled?: boolean
  isApart?: boolean
  onPress?(): void
}

export type DetailImageType = 'portrait' | 'avatar'

/** What lies over the editor; there is one at a time. */
export type Overlay =
  | { kind: 'sheet'; options: SheetOption[] }
  | {
      kind: 'text'
      value: string
      placeholder?: string
      maxLength?: number
      onChangeText(text: string): void
    }
  | { kind: 'date'; selected: string[]; onConfirm(date: string): void }
  | { kind: 'voices' }
  | { kind: 'tip'; title: string; message: string }
  | { kind: 'help'; help: HelpConfig }
  /** What can be done with a picture that is there. */
  | { kind: 'picture'; url: string }
  | { kind: 'preview'; url: string }
  /** The persona is being written. */
  | { kind: 'persona' }
  /** Which outfit the role wears in its pictures. */
  | { kind: 'outfit' }
  /** What one of these pictures is to show. */
  | { kind: 'prompt'; type: DetailImageType }

/** Sheets, dialogs and the spinner that keeps every touch away. */
export class Overlays {
  readonly loading = new LoadingManager()
  open?: Overlay
  /** Each one is new, also when another of its kind was there. */
  count = 0

  constructor() {
    makeAutoObservable(this, { loading: false, open: observableRef }, { autoBind: true })
  }

  show(overlay: Overlay) {
    Keyboard.dismiss()
    this.open = overlay
    this.count++
  }

  close() {
    this.open = undefined
  }

  /** Nothing else can be touched until it is done. */
  covering = this.loading.covering

  end() {
    this.loading.hide()
  }
}
