import { View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { VideoTierSlider } from '../../../components/media/VideoTierSlider'
import { WWImage } from '../../../components/WWImage'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import type { PropItem } from '../../../services/props/propUtil'
import { ScheduleType } from '../../../services/schedule/ScheduleConfig'
import { ImageUrlUtil } from '../../../services/values/ImageUrlUtil'
import type { MomentProps } from './MomentProps'
import { OptionCard } from './OptionCard'
import type { Presentation } from './Presentation'
import { PriceButton } from './PriceButton'
import { SettingBox } from './SettingBox'

interface PresentationBoxProps {
  presentation: Presentation
  props: MomentProps
}

/** Choice of the form of moments, with the packs that pay for it. */
export const PresentationBox = observer(function PresentationBox({
  presentation,
  props,
}: PresentationBoxProps) {
  const { choice, types, lengths, isLoaded } = presentation
  return (
    <SettingBox
      title={t('momentSetting.section.presentation.title')}
      note={t('momentSetting.section.presentation.subtitle')}
    >
      {types.map(({ type, title, subtitle }) => {
        const isChosen = type === choice.type
        return (
          <View key={type} style={styles.group}>
            <OptionCard
              testID={`type-${type}`}
              title={FitStr(title)}
              note={FitStr(subtitle)}
              isChosen={isChosen}
              onPress={() => void presentation.choose(type)}
            >
              {isChosen && type === ScheduleType.VIDEO && lengths.length > 0 && (
                <VideoTierSlider
                  value={choice.seconds}
                  disabled={!isLoaded}
                  hint={t('momentSetting.video_slider.hint')}
                  onChange={seconds => void presentation.choose(type, seconds)}
                  style={styles.slider}
                />
              )}
            </OptionCard>
            {isChosen &&
              props
                .packsFor(type)
                .map(pack => <Pack key={pack.propId} pack={pack} onBuy={() => props.select(pack)} />)}
          </View>
        )
      })}
    </SettingBox>
  )
})

const Pack = ({ pack, onBuy }: { pack: PropItem; onBuy(): void }) => (
  <View style={styles.pack}>
    <WWImage
      transparentBackground
      source={{ uri: ImageUrlUtil.compressImage(pack.imageUrl ?? '', { w: 88 }) }}
      style={styles.packPicture}
    />
    <View style={styles.packWords}>
      <Text numberOfLines={1} style={styles.packName}>
        {FitStr(pack.propName || '--')}
      </Text>
      <Text numberOfLines={2} style={styles.note}>
        {FitStr(pack.propDesc)}
      </Text>
    </View>
    <PriceButton prop={pack} onPress={onBuy} />
  </View>
)

const styles = responsiveStyles(() => ({
  group: { gap: W(16) },
  slider: { marginTop: W(26) },
  pack: { paddingHorizontal: W(24), flexDirection: 'row', alignItems: 'center', gap: W(20) },
  packPicture: { width: W(88), height: W(88) },
  packWords: { flex: 1 },
  packName: { fontSize: W(28), lineHeight: W(40), fontWeight: '600', color: Palette.text },
  note: { marginTop: W(4), fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
}))
