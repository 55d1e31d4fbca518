import { Dimensions, Image, ScrollView, View } from 'react-native'
import guide from '../../../assets/create/guide.png'
import save from '../../../assets/create/save.png'
import star from '../../../assets/create/star.png'
import switchMode from '../../../assets/create/switch_mode.png'
import { ActionBar } from '../../../components/ActionBar'
import { Announcement } from '../../../components/Announcement'
import { Text } from '../../../components/basic/Text'
import { GradientButton } from '../../../components/buttons/GradientButton'
import { DelayedSpinner } from '../../../components/DelayedSpinner'
import { EmptyView } from '../../../components/EmptyView'
import { GradientText } from '../../../components/GradientText'
import { FormScroll } from '../../../components/keyboard/FormScroll'
import { LoadFailed } from '../../../components/LoadFailed'
import { PageBackground } from '../../../components/PageBackground'
import { SafeAreaLayout } from '../../../components/safeArea/SafeAreaLayout'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { PIXEL, responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { basePage } from '../../../navigation/basePage'
import type { Screens } from '../../../navigation/Screens'
import { CreationDock } from './CreationDock'
import { EditorOverlays } from './EditorOverlays'
import { FormCards } from './fields/FormCards'
import { ClothesCard, ImageUploadCard } from './fields/LooksCards'
import { UploadTile } from './fields/UploadTile'
import { RoleCreateVM } from './RoleCreateVM'
import { StepBar } from './StepBar'

interface State {
  /** Height of the dock, which covers the end of the content. */
  room: number
}

/** Creates or edits a role: in quick mode on one screen, in expert mode in four steps. */
export class RoleCreatePage extends basePage<Screens['RoleCreatePage']> {
  static override pageName = 'RoleCreatePage'
  static override options = { eventTitle: '创建角色' }

  override state: State = { room: 0 }
  readonly #editor = this.retainStore(() => new RoleCreateVM(this.props, this.handlerBack))

  _render() {
    const { model } = this.#editor
    return (
      <PageBackground showMeteor={model.isQuickMode}>
        <ActionBar
          borderBackBtn
          leftCustomNode={this.#guide()}
          menuNodes={model.status === 'ready' && this.#mode()}
        />
        <View style={styles.fill}>
          <SafeAreaLayout>
            {({ insets }) => {
              // The window's size: even in portrait the area below the top bar may be wider than high.
              const { width, height } = Dimensions.get('window')
              return this.#panes(width > height, insets.bottom)
            }}
          </SafeAreaLayout>
        </View>
        <EditorOverlays editor={this.#editor} />
      </PageBackground>
    )
  }

  #guide = () => (
    <GradientButton
      testID="creation-guide"
      colors={GUIDE_EDGE}
      style={styles.guideEdge}
      onPress={() => void this.#editor.steps.onGuideLinkPress()}
    >
      <View style={[styles.pill, styles.guide]}>
        <Image source={guide} style={styles.icon} />
        <Text numberOfLines={1} style={styles.pillText}>
          {t('roleCreate.guide_link')}
        </Text>
      </View>
    </GradientButton>
  )

  /** New roles can switch the mode. Published ones have only the expert form, so the button saves the draft instead. */
  #mode() {
    const { model, steps, drafts } = this.#editor
    const isNew = model.hasQuickForm
    const next = model.isQuickMode ? 'expert' : 'quick'
    return (
      <GradientButton
        testID={isNew ? 'switch-mode' : 'save-draft'}
        colors={PILL}
        style={styles.pill}
        onPress={() => void (isNew ? steps.onToggleCreationMode() : drafts.onSave())}
      >
        <Image source={isNew ? switchMode : save} style={styles.icon} />
        <Text numberOfLines={1} style={styles.pillText}>
          {t(isNew ? `roleCreate.btn.mode_${next}` : 'roleCreate.btn.save_draft')}
        </Text>
      </GradientButton>
    )
  }

  /**
   * Landscape: title, steps and buttons on the left, the form on the right. The form has the same place in both trees, so
   * that its field keeps the focus when the phone is turned.
   */
  #panes = (isLying: boolean, bottom: number) => (
    <View style={isLying ? styles.panes : styles.fill}>
      {isLying ? (
        <View style={styles.pane}>
          <ScrollView>
            {this.#title()}
            {this.#steps()}
          </ScrollView>
          {this.#dock(bottom)}
        </View>
      ) : (
        <View>
          {this.#title(Dimensions.get('window').height < W(SHORT))}
          {this.#steps()}
        </View>
      )}
      <View style={styles.fill}>{this.#content()}</View>
      {!isLying && this.#dock(bottom)}
    </View>
  )

  #steps() {
    const { model, steps } = this.#editor
    if (model.isQuickMode || model.status !== 'ready') return null
    return <StepBar index={model.stepIndex} onStep={steps.onStep} />
  }

  #title = (isSmall = false) => (
    <View style={[styles.title, isSmall && styles.smallTitle]}>
      <GradientText
        active
        text={t('square.title_bar.create_role')}
        textStyle={[styles.titleText, isSmall && styles.smallTitleText]}
      />
      <Image source={star} style={styles.star} />
    </View>
  )

  #dock = (bottom: number) =>
    this.#editor.model.status === 'ready' && (
      <CreationDock editor={this.#editor} inset={bottom} onRoom={room => this.setState({ room })} />
    )

  #content() {
    const { model, overlays, publishing, retry } = this.#editor
    // Placed low, so that the toast above doesn't cover the message.
    if (model.status === 'failed') return <LoadFailed factor={1} reason={model.reason} onRetry={retry} />
    if (model.status === 'sent')
      return (
        <EmptyView
          type="role"
          factor={1}
          tips={t('roleCreate.text.sent_unheard')}
          action={FitStr('重试')}
          containerStyles={styles.notice}
          onPress={() => void overlays.loading.attempt(publishing.findOut)}
        >
          <Announcement announceOnMount text={t('roleCreate.text.sent_unheard')} />
        </EmptyView>
      )
    return (
      <FormScroll ref={this.#editor.scroll} room={this.state.room} contentContainerStyle={styles.form}>
        {model.status === 'ready' ? this.#form() : <DelayedSpinner color={Palette.text} />}
      </FormScroll>
    )
  }

  #form() {
    const editor = this.#editor
    const { model, portrait } = editor
    const isAboutLooks = !model.isQuickMode && model.stepIndex === 0
    return (
      <>
        {model.isQuickMode && (
          <UploadTile
            testID="quick-portrait"
            label={t('roleCreate.quick.dialogue_portrait')}
            url={portrait.quickDialogueClothingImageUrl}
            onPress={portrait.onQuickDialoguePortraitClick}
          />
        )}
        {isAboutLooks && <ImageUploadCard editor={editor} />}
        <FormCards editor={editor} />
        {isAboutLooks && <ClothesCard editor={editor} />}
      </>
    )
  }
}

/** In design units. In portrait lower screens get a smaller title, because the keyboard leaves little room. */
const SHORT = 1500
const PILL = ['#5A48B8', '#46379A']
const GUIDE_EDGE = [Palette.gold, Palette.pink, Palette.sky]
const GUIDE = '#221D41'

const styles = responsiveStyles(() => ({
  fill: { flex: 1 },
  notice: { paddingHorizontal: W(75) },
  // Fills the height below the title, even while it contains only the spinner.
  form: { flexGrow: 1 },
  panes: { flex: 1, flexDirection: 'row' },
  pane: { width: '50%', borderRightWidth: PIXEL, borderRightColor: Palette.line },
  pill: {
    height: W(56),
    paddingHorizontal: W(22),
    borderRadius: W(28),
    flexDirection: 'row',
    alignItems: 'center',
    columnGap: W(8),
  },
  pillText: { fontSize: W(24), fontWeight: '500', color: Palette.text },
  icon: { width: W(28), height: W(28) },
  guideEdge: { marginLeft: W(20), padding: 1, borderRadius: W(29) },
  guide: { backgroundColor: GUIDE },
  title: {
    marginTop: W(24),
    marginBottom: W(32),
    marginHorizontal: W(60),
    alignSelf: 'center',
    alignItems: 'center',
  },
  smallTitle: { marginTop: W(12), marginBottom: W(24) },
  smallTitleText: { fontSize: W(48), lineHeight: W(56) },
  titleText: { fontSize: W(68), lineHeight: W(76), fontWeight: '800', textAlign: 'center' },
  star: { position: 'absolute', right: -W(56), top: -W(16), width: W(64), height: W(64) },
}))
