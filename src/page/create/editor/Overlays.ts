import { makeAutoObservable, observableRef } from 'mobx'
import { Keyboard } from 'react-native'
import { LoadingManager } from '../../../services/LoadingManager'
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

/** What is open over the editor; one at a time. */
export type Overlay =
  | { kind: 'sheet'; options: SheetOption[] }
  | {
      kind: 'text'
      /** Returns the current text: another phone may change it, and Android may draw the open modal anew. */
      value(): string
      placeholder?: string
      maxLength?: number
      onChangeText(text: string): void
    }
  | { kind: 'date'; selected: string[]; onConfirm(date: string): void }
  | { kind: 'voices' }
  | { kind: 'tip'; title: string; message: string }
  | { kind: 'help'; help: HelpConfig }
  /** Actions for an uploaded picture. */
  | { kind: 'picture'; url: string }
  | { kind: 'preview'; url: string }
  /** Confirmation and progress of a generated persona. */
  | { kind: 'persona' }
  /** Choice of the outfit for the role's public pictures. */
  | { kind: 'outfit' }
  /** Prompt for one of these pictures. */
  | { kind: 'prompt'; type: DetailImageType }

/** Sheets, dialogs and the blocking spinner. */
export class Overlays {
  readonly loading = new LoadingManager()
  open?: Overlay
  /** React key, so that an overlay never inherits the state of the one before. */
  count = 0

  constructor() {
    makeAutoObservable(this, { open: observableRef }, { autoBind: true })
  }

  show(overlay: Overlay) {
    Keyboard.dismiss()
    this.open = overlay
    this.count++
  }

  close() {
    this.open = undefined
  }

  /** Shows a blocking spinner until the work is done. */
  showWhile = this.loading.showWhile

  end() {
    this.loading.hide()
  }
}
