import { useState } from 'react'
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native'
import leave from '../../../../assets/chat/touch/exit.png'
import settings from '../../../../assets/chat/touch/settings.png'
import { TouchableOpacity } from '../../../../components/basic/TouchableOpacity'
import { SafeAreaOverlay } from '../../../../components/safeArea/SafeAreaOverlay'
import { TopHaze } from '../../../../components/TopHaze'
import { sameId } from '../../../../core/ids'
import { FitStr } from '../../../../i18n/SourceTextI18n'
import { PIXEL, responsiveStyles, W } from '../../../../look/LayoutScale'
import { observer } from '../../../../look/observer'
import { alpha, Palette } from '../../../../look/Palette'
import { TouchLightView } from '../../../touch/feedback/TouchLightView'
import { requiredLikingLevel } from '../../../touch/OutfitPack'
import { ChatStatus, WsButtonType } from '../../ChatConstants'
import type { HomeScreen } from '../../screen/HomeScreen'
import { AffinityMeter } from './AffinityMeter'
import { holdToTalk } from './holdToTalk'
import { InteractionVoiceDock } from './InteractionVoiceDock'

interface InteractionControlsProps {
  home: HomeScreen
}

/** Controls of the touch interaction, and the visual effects of touches. */
export const InteractionControls = observer(function InteractionControls({ home }: InteractionControlsProps) {
  const { interaction, measures } = home
  const { controls, isSettingsOpen, isSceneAvailable } = interaction
  const [handlers] = useState(() => ({
    narrationPanHandlers: holdToTalk(home, WsButtonType.Function),
    conversationPanHandlers: holdToTalk(home, WsButtonType.Conversation),
  }))
  return (
    <View style={styles.layer}>
      <TopHaze />
      {isSceneAvailable && <TouchLightView light={interaction.light} isWatched={controls.watch} />}
      <SafeAreaOverlay includeAndroidInsets>
        <View
          ref={view => {
            controls.top = view
          }}
          collapsable={false}
          style={styles.top}
          onLayout={controls.refresh}
        >
          <Disc
            name="interaction-haptic-settings"
            label={FitStr('互动设置')}
            icon={settings}
            isOn={isSettingsOpen}
            onPress={interaction.openSettings}
          />
          <Affinity home={home} />
          <Disc
            name="interaction-exit"
            label={FitStr('退出互动')}
            icon={leave}
            onPress={() => interaction.exit({ staysAsIs: true })}
          />
        </View>
        <View style={styles.dock} onLayout={controls.refresh}>
          <InteractionVoiceDock dock={interaction.dock} viewportWidth={measures.width} {...handlers} />
        </View>
      </SafeAreaOverlay>
    </View>
  )
})

const Affinity = observer(function Affinity({ home }: InteractionControlsProps) {
  const { model, covers, interaction } = home
  const { currentRole, chatStatus } = model
  const { outfitGameplay, affinityAward } = home.chat.gameplay
  const isTheirs =
    sameId(affinityAward?.userId, interaction.user) && sameId(affinityAward?.roleId, currentRole?.roleId)
  const isCovered = covers.roleSwitch !== 'gone' || covers.isColdStartDrawn
  if (!currentRole || chatStatus === ChatStatus.ROLE_EXPIRED || isCovered) return null
  return (
    <AffinityMeter
      key={`${interaction.user}-${currentRole.roleId}`}
      value={currentRole.likingDegree}
      award={isTheirs ? affinityAward : null}
      unlockLevels={outfitGameplay?.pack.slots.map(requiredLikingLevel) ?? []}
    />
  )
})

interface DiscProps {
  name: string
  label: string
  icon: ImageSourcePropType
  isOn?: boolean
  onPress(): void
}

const Disc = ({ name, label, icon, isOn = false, onPress }: DiscProps) => (
  <TouchableOpacity testID={name} accessibilityLabel={label} style={styles.disc} onPress={onPress}>
    <Image source={icon} style={styles.icon} tintColor={isOn ? ON : Palette.text} />
  </TouchableOpacity>
)

const DISC = 44
const ON = '#FFB3D0'

const styles = responsiveStyles(() => ({
  layer: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' },
  top: {
    marginTop: W(20),
    marginHorizontal: W(32),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    pointerEvents: 'box-none',
  },
  dock: { position: 'absolute', right: W(24), bottom: W(22), pointerEvents: 'box-none' },
  disc: {
    width: DISC,
    height: DISC,
    borderRadius: DISC / 2,
    borderWidth: PIXEL,
    borderColor: alpha(Palette.light, 0.14),
    backgroundColor: alpha(Palette.page, 0.5),
    alignItems: 'center',
    justifyContent: 'center',
  },
  icon: { width: W(40), height: W(40) },
}))
