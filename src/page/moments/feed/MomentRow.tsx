import { ActivityIndicator, Image, View } from 'react-native'
import pin from '../../../assets/media/icon_pin.png'
import star from '../../../assets/media/icon_star.png'
import starLine from '../../../assets/media/icon_star_line.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { LEFT, RIGHT } from '../../../components/buttons/GradientButton'
import { t } from '../../../i18n/KeyedI18n'
import { untorn } from '../../../i18n/unbroken'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { alpha, Palette } from '../../../look/Palette'
import { LinearGradient } from '../../../native/views/LinearGradient'
import { DashedLine } from './DashedLine'
import { MediaTile } from './MediaTile'
import {
  canDeleteMoment,
  canUpgradeMoment,
  isDrama,
  levelInProgress,
  type Moment,
  MomentLevel,
  mediaOf,
} from './Moment'
import { MomentMenu } from './MomentMenu'
import type { RoleMomentVM } from './RoleMomentVM'

interface MomentRowProps {
  vm: RoleMomentVM
  moment: Moment
  /** Relative time, such as "2 days ago". Passed in, so that the row updates when the day changes. */
  time: string
  isLast: boolean
}

/** A moment on the time line. */
export const MomentRow = observer(function MomentRow({ vm, moment, time, isLast }: MomentRowProps) {
  const hasFoot = canDeleteMoment(moment) || Boolean(moment.location?.trim())
  return (
    <View testID="moment" style={styles.row}>
      <View style={styles.rail}>
        <Text numberOfLines={2} style={styles.time}>
          {/* Breaks "12天前" after the number. */}
          {time.replace(/^(\d{2,})(天前)$/, '$1\n$2')}
        </Text>
        {!isLast && (
          <>
            <DashedLine style={styles.line} />
            <View style={styles.ring} />
          </>
        )}
      </View>
      <View style={[styles.post, hasFoot ? styles.footed : styles.footless]}>
        {isDrama(moment) ? <Drama vm={vm} moment={moment} /> : <Post vm={vm} moment={moment} />}
      </View>
    </View>
  )
})

interface PartProps {
  vm: RoleMomentVM
  moment: Moment
}

const Post = ({ vm, moment }: PartProps) => (
  <>
    {!!moment.moments && (
      <Text style={styles.words}>
        {moment.moments}{' '}
        <Text
          testID="inner-os"
          role="link"
          style={styles.link}
          onPress={() => vm.readThought(moment.libraryId)}
        >
          {untorn(t('home.list.btn.inner_os'))}
        </Text>
      </Text>
    )}
    {moment.currentLevel !== MomentLevel.TEXT && (
      <View style={styles.media}>
        {mediaOf(moment).map((media, index) => (
          <MediaTile
            key={index}
            vm={vm}
            moment={moment}
            media={media}
            index={index}
            width={240}
            showsProgress={index === 0}
          />
        ))}
      </View>
    )}
    <Foot vm={vm} moment={moment} />
  </>
)

/** Button for pictures, place and menu. */
function Foot({ vm, moment }: PartProps) {
  const place = moment.location?.trim()
  const canHavePictures = moment.currentLevel === MomentLevel.TEXT && canUpgradeMoment(moment)
  if (!place && !canHavePictures && !canDeleteMoment(moment)) return null
  return (
    <View style={styles.foot}>
      {canHavePictures && <GeneratePictures vm={vm} moment={moment} />}
      {place && <Image source={pin} style={styles.pin} />}
      <Text numberOfLines={2} style={styles.place}>
        {place}
      </Text>
      <MomentMenu vm={vm} moment={moment} />
    </View>
  )
}

function GeneratePictures({ vm, moment }: PartProps) {
  const isBusy = levelInProgress(moment) === MomentLevel.IMAGE
  return (
    <DebounceButton
      testID="generate-pictures"
      activeOpacity={0.7}
      disabled={isBusy}
      aria-busy={isBusy}
      style={styles.generate}
      onPress={() => vm.upgrade.open(moment)}
    >
      {isBusy ? (
        <ActivityIndicator size="small" color={Palette.text} />
      ) : (
        <Image source={starLine} style={styles.star} />
      )}
      <Text style={styles.generateText}>
        {t(isBusy ? 'home.list.image_generating' : 'home.list.btn.generate_image')}
      </Text>
    </DebounceButton>
  )
}

/** Length of a drama, such as "05:00". */
const lengthOf = ({ durationMin = 0 }: Moment) =>
  `${String(durationMin > 0 ? durationMin : 1).padStart(2, '0')}:00`

function Drama({ vm, moment }: PartProps) {
  const [cover] = mediaOf(moment)
  if (!cover) return null
  const isWide = Number(moment.aspectRatio) === 2
  return (
    <>
      <View style={styles.cover}>
        <MediaTile
          vm={vm}
          moment={moment}
          media={cover}
          index={0}
          width={isWide ? 427 : 240}
          height={isWide ? 240 : 396}
          pictureWidth={isWide ? 562 : 240}
        />
        <View style={styles.length}>
          <Text style={styles.lengthText}>{lengthOf(moment)}</Text>
        </View>
      </View>
      <View style={styles.foot}>
        <LinearGradient
          colors={[Palette.accentLight, Palette.accent]}
          start={LEFT}
          end={RIGHT}
          style={styles.badge}
        >
          <Image source={star} style={styles.badgeStar} />
        </LinearGradient>
        <Text style={styles.place}>{t('home.list.short_drama_title')}</Text>
        <MomentMenu vm={vm} moment={moment} />
      </View>
    </>
  )
}

const LINK = '#B3A3FF'

const styles = responsiveStyles(() => ({
  row: { flexDirection: 'row', gap: W(46) },
  rail: { width: W(60), alignItems: 'center' },
  /** Wider than the rail: "12 days ago" takes two lines in every language. */
  time: {
    width: W(92),
    paddingTop: W(5),
    fontSize: W(20),
    lineHeight: W(30),
    textAlign: 'center',
    color: Palette.textQuiet,
  },
  line: { flex: 1, marginTop: W(10) },
  ring: {
    width: W(8),
    height: W(8),
    marginVertical: W(2),
    borderRadius: W(4),
    borderWidth: 1,
    borderColor: alpha(Palette.light, 0.5),
  },
  post: { flex: 1 },
  footed: { paddingBottom: W(28) },
  footless: { paddingBottom: W(50) },
  words: { fontSize: W(28), lineHeight: W(40), color: Palette.text },
  link: { color: LINK, textDecorationLine: 'underline' },
  media: { marginTop: W(18), flexDirection: 'row', flexWrap: 'wrap', gap: W(12) },
  generate: {
    height: W(60),
    paddingHorizontal: W(28),
    borderRadius: W(30),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(8),
    backgroundColor: Palette.pane,
  },
  generateText: { fontSize: W(26), lineHeight: W(36), fontWeight: '500', color: Palette.text },
  star: { width: W(32), height: W(32) },
  foot: { minHeight: W(84), flexDirection: 'row', alignItems: 'center', gap: W(8) },
  pin: { width: W(24), height: W(24), opacity: 0.6 },
  place: { flex: 1, fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
  cover: { alignSelf: 'flex-start' },
  length: {
    position: 'absolute',
    right: W(12),
    bottom: W(12),
    height: W(36),
    paddingHorizontal: W(12),
    borderRadius: W(18),
    justifyContent: 'center',
    backgroundColor: alpha(Palette.night, 0.6),
    pointerEvents: 'none',
  },
  lengthText: { fontSize: W(22), lineHeight: W(30), color: Palette.text },
  badge: {
    width: W(32),
    height: W(32),
    borderRadius: W(8),
    alignItems: 'center',
    justifyContent: 'center',
  },
  badgeStar: { width: W(20), height: W(20) },
}))
