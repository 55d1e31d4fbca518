import { reaction } from 'mobx'
import { type ComponentRef, useCallback, useEffect, useRef, useState } from 'react'
import { ActivityIndicator, Image, View } from 'react-native'
import more from '../../../assets/media/icon_more.png'
import { Text } from '../../../components/basic/Text'
import { TouchableOpacity } from '../../../components/basic/TouchableOpacity'
import { Backdrop } from '../../../components/buttons/Backdrop'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { useDialog } from '../../../components/dialogs/useDialog'
import { Scope } from '../../../core/Scope'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { alpha, Palette } from '../../../look/Palette'
import { BaseModal } from '../../../navigation/BaseModal'
import { canDeleteMoment, canRedoMoment, type Moment } from './Moment'
import type { RoleMomentVM } from './RoleMomentVM'

/** Milliseconds until changed rows have stopped moving. */
const AT_REST = 400

/** The button with three dots, and its menu for a moment. */
export const MomentMenu = observer(function MomentMenu({ vm, moment }: { vm: RoleMomentVM; moment: Moment }) {
  const dots = useRef<ComponentRef<typeof View>>(null)
  /** Vertical centre of the button in the window, in points; undefined while the menu is closed. */
  const [middle, setMiddle] = useState<number>()
  const { modal, hideThen } = useDialog()
  // Measured, not taken from the touch: a screen reader presses without one.
  const open = useCallback(
    () => dots.current?.measureInWindow((_x, y, _width, height) => setMiddle(y + height / 2)),
    [],
  )
  const isOpen = middle !== undefined
  useEffect(() => {
    if (!isOpen) return
    const life = new Scope()
    const follow = () => life.after(AT_REST, open)
    life.own(reaction(() => vm.lists.moments.rows, follow))
    return life.end
  }, [isOpen, open, vm])
  if (!canDeleteMoment(moment)) return null
  const isRedoing = vm.redo.isGenerating(moment)
  const choose = (act?: () => void) =>
    hideThen(() => {
      setMiddle(undefined)
      act?.()
    })
  const close = choose()
  return (
    <>
      <DebounceButton
        ref={dots}
        testID="moment-menu"
        accessibilityLabel={t('shortDramaPlayer.text.more')}
        activeOpacity={0.7}
        style={styles.button}
        onPress={open}
      >
        <Image source={more} style={styles.dots} />
      </DebounceButton>
      {isOpen && (
        <BaseModal ref={modal} onBackPress={close}>
          <Backdrop accessibilityLabel={t('common.title.cancel')} onPress={close} />
          <View role="menu" style={[styles.menu, { top: middle - W(HEIGHT) / 2 }]}>
            {canRedoMoment(moment) && (
              <TouchableOpacity
                accessibilityRole="menuitem"
                disabled={isRedoing}
                style={[styles.entry, isRedoing && styles.busy]}
                onPress={choose(() => vm.redo.open(moment))}
              >
                {isRedoing && <ActivityIndicator size="small" color={Palette.text} />}
                <Text style={styles.text}>
                  {t(isRedoing ? 'home.list.menu.redoing' : 'home.list.menu.redo')}
                </Text>
              </TouchableOpacity>
            )}
            <TouchableOpacity
              accessibilityRole="menuitem"
              style={styles.entry}
              onPress={choose(() => vm.askToDelete(moment))}
            >
              <Text style={styles.text}>{t('home.list.menu.delete')}</Text>
            </TouchableOpacity>
          </View>
        </BaseModal>
      )}
    </>
  )
})

const HEIGHT = 88

const styles = responsiveStyles(() => ({
  button: { width: W(84), height: W(84), alignItems: 'flex-end', justifyContent: 'center' },
  dots: { width: W(40), height: W(40), opacity: 0.6 },
  menu: {
    position: 'absolute',
    right: W(112),
    height: W(HEIGHT),
    paddingHorizontal: W(8),
    borderRadius: W(20),
    flexDirection: 'row',
    backgroundColor: Palette.field,
    boxShadow: `0 8px 28px ${alpha(Palette.night, 0.4)}`,
  },
  entry: {
    height: '100%',
    paddingHorizontal: W(28),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(12),
  },
  busy: { opacity: 0.5 },
  text: { fontSize: W(28), lineHeight: W(40), color: Palette.text },
}))
