import { View } from 'react-native'
import { AIContentWatermark, watermarkRoom } from '../../../components/AIContentWatermark'
import { Text } from '../../../components/basic/Text'
import { ScreenAlertView } from '../../../components/dialogs/ScreenAlert'
import { EmptyView } from '../../../components/EmptyView'
import { PagedRows } from '../../../components/lists/PagedRows'
import { MediaPreview } from '../../../components/media/MediaPreview'
import { PageBackground } from '../../../components/PageBackground'
import { SafeAreaLayout } from '../../../components/safeArea/SafeAreaLayout'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { basePage } from '../../../navigation/basePage'
import type { Screens } from '../../../navigation/Screens'
import { AlbumDays } from './AlbumDays'
import { DayCard } from './DayCard'
import { FeedHeader } from './FeedHeader'
import { LivingBanner } from './LivingBanner'
import { MediaTile } from './MediaTile'
import { mediaOf } from './Moment'
import { MomentGenerateConfirmModal } from './MomentGenerateConfirmModal'
import { MomentOsModal } from './MomentOsModal'
import { MomentRedoModal } from './MomentRedoModal'
import { MomentRow } from './MomentRow'
import { momentTime } from './momentTime'
import { RoleMomentVM } from './RoleMomentVM'

/**
 * Rows are expensive: a small window keeps memory constant in a long feed, and small batches keep scrolling responsive.
 */
const HEAVY_ROWS = { windowSize: 9, maxToRenderPerBatch: 3 }

/** Keeps visible rows in place when rows above them are added or grow. At the very top, new rows scroll into view. */
const STEADY = { maintainVisibleContentPosition: { minIndexForVisible: 0, autoscrollToTopThreshold: 10 } }

/** A role's moments, on a time line or in an album, and its diary. */
export class RoleMomentPage extends basePage<Screens['RoleMomentPage']> {
  static override pageName = 'RoleMomentPage'
  static override options = { eventTitle: '角色动态' }

  readonly #vm = this.attachStore(new RoleMomentVM(this.props, this.handlerBack))
  readonly #days = new AlbumDays(this.#vm.lists.album)

  _render() {
    const vm = this.#vm
    return (
      <PageBackground useHomePageBg>
        <SafeAreaLayout>
          {({ insets }) => (
            <View
              style={[
                styles.page,
                {
                  paddingTop: this.getNavigationStatusBarHeight(),
                  marginLeft: insets.left,
                  marginRight: insets.right,
                },
              ]}
            >
              <FeedHeader vm={vm} onBack={this.handlerBack} />
              {vm.roleId ? this.#list(insets.bottom + watermarkRoom()) : <EmptyView type="role" />}
            </View>
          )}
        </SafeAreaLayout>
        <AIContentWatermark />
        {this.#overlays()}
      </PageBackground>
    )
  }

  #list(room: number) {
    const vm = this.#vm
    const { tab, layout, timeline, diary, today } = vm.lists
    const shared = {
      room,
      extraData: today,
      ...HEAVY_ROWS,
      ...STEADY,
      empty: <EmptyView factor={0.35} tips={t('newEmptyView.text.no_content_yet')} />,
      end: t('home.list.footer.ai_generated'),
    }
    if (tab === 'diary')
      return (
        <PagedRows
          {...shared}
          key="diary"
          list={diary}
          contentContainerStyle={[styles.days, styles.diary]}
          renderRow={({ endTime, summaryOutput }) => (
            <DayCard time={endTime}>
              <Text style={styles.entry}>{summaryOutput}</Text>
            </DayCard>
          )}
        />
      )
    const header = (
      <View style={styles.header}>
        <LivingBanner banner={vm.living.banner} onPress={vm.openSettings} />
      </View>
    )
    if (layout === 'grid')
      return (
        <PagedRows
          {...shared}
          key="album"
          header={header}
          list={this.#days}
          contentContainerStyle={styles.days}
          renderRow={moments => (
            <DayCard time={moments[0]!.createdTime}>
              <View style={styles.tiles}>
                {moments.flatMap(moment =>
                  mediaOf(moment).map((media, index) => (
                    <MediaTile
                      namesDrama
                      key={`${moment.id} ${index}`}
                      vm={vm}
                      moment={moment}
                      media={media}
                      index={index}
                      width={190}
                      pictureWidth={240}
                    />
                  )),
                )}
              </View>
            </DayCard>
          )}
        />
      )
    return (
      <PagedRows
        {...shared}
        key="timeline"
        testID="timeline"
        header={header}
        list={timeline}
        contentContainerStyle={styles.timeline}
        renderRow={(moment, index) => (
          <MomentRow
            vm={vm}
            moment={moment}
            time={momentTime(moment.createdTimeFull)}
            isLast={index === timeline.rows.length - 1}
          />
        )}
      />
    )
  }

  #overlays() {
    const vm = this.#vm
    const { preview, redo, upgrade, lists } = vm
    return (
      <>
        <MediaPreview
          show={preview !== undefined}
          medias={vm.medias}
          curIndex={preview?.curIndex}
          from={preview?.from}
          onBack={vm.closePreview}
          onFullScreenPress={vm.openFullScreen}
          onGenerateVideo={({ momentId }) => upgrade.open(lists.find(momentId))}
          onDeleteMedia={({ momentId }) => vm.askToDelete(lists.find(momentId))}
          onRedoMedia={({ momentId }) => redo.open(lists.find(momentId))}
          redoGeneratingLibraryIds={redo.generatingIds}
          videoGeneratingMomentIds={lists.inProgress}
        />
        <MomentRedoModal redo={redo} />
        {vm.thoughtOf !== undefined && (
          <MomentOsModal id={vm.thoughtOf} onClose={() => vm.readThought(undefined)} />
        )}
        {upgrade.target && <MomentGenerateConfirmModal upgrade={upgrade} />}
        <ScreenAlertView alert={vm.alert} />
      </>
    )
  }
}

const styles = responsiveStyles(() => ({
  page: { flex: 1 },
  header: { marginBottom: W(40) },
  timeline: { paddingLeft: W(32), paddingRight: W(32) },
  days: { paddingHorizontal: W(32) },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: W(12) },
  diary: { paddingTop: W(20) },
  entry: { fontSize: W(28), lineHeight: W(44), color: Palette.text },
}))
