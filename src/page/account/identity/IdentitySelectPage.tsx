import { Image, ScrollView, StyleSheet, View } from 'react-native'
import femaleSign from '../../../assets/common/identity_female.png'
import maleSign from '../../../assets/common/identity_male.png'
import star from '../../../assets/common/identity_star.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { LEFT, RIGHT } from '../../../components/buttons/GradientButton'
import { MainButton } from '../../../components/buttons/MainButton'
import { ScreenAlertView } from '../../../components/dialogs/ScreenAlert'
import { GradientText } from '../../../components/GradientText'
import { TitledPage } from '../../../components/TitledPage'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { LinearGradient } from '../../../native/views/LinearGradient'
import { basePage } from '../../../navigation/basePage'
import { Router } from '../../../navigation/Router'
import type { Screens } from '../../../navigation/Screens'
import { IdentifyModal } from './IdentifyModal'
import { IDENTITIES, type Identity, IdentitySelectVM } from './IdentitySelectVM'

const LOOKS = {
  male: {
    title: 'identitySelect.identity.male',
    sign: maleSign,
    colour: '#1DDCFF',
    light: ['#1DDCFF40', '#6E58DC66'],
  },
  female: {
    title: 'identitySelect.identity.female',
    sign: femaleSign,
    colour: '#FF9BE9',
    light: ['#FF9BE940', '#6E58DC66'],
  },
} as const

const PALE = ['#FFF4D8', '#FFF7FF', '#E7C9FF']

/** Choice of the user's gender, by which the server recommends roles. */
export class IdentitySelectPage extends basePage<Screens['IdentitySelectPage']> {
  static override pageName = 'IdentitySelectPage'
  static override options = { eventTitle: '选择您的身份' }

  readonly #vm = this.attachStore(new IdentitySelectVM())

  /** The square opens this page again while there is no choice, so "back" skips it. */
  override leave() {
    if (this.isGuarded) Router.runPopToAction('ChatPage')
    else this.handlerBack()
  }

  override get isGuarded() {
    return this.props.fromPage === 'SquarePage'
  }

  #save = async () => {
    if (await this.#vm.save()) this.handlerBack()
  }

  _render() {
    const { selected, alert, isIdentifying, identify } = this.#vm
    return (
      <TitledPage
        title=""
        ground={{ showMeteor: true }}
        dock={
          <>
            <MainButton
              testID="identity-confirm"
              title={t('identitySelect.btn.confirm')}
              isDisabled={!selected}
              onPress={() => background(this.#save(), 'save the identity')}
            />
            {this.isGuarded && <Text style={styles.hint}>{t('identitySelect.hint.from_square')}</Text>}
          </>
        }
        over={
          <>
            <ScreenAlertView alert={alert} />
            {isIdentifying && <IdentifyModal onClose={() => identify(false)} />}
          </>
        }
      >
        {({ room }) => (
          <ScrollView
            showsVerticalScrollIndicator={false}
            contentContainerStyle={[styles.content, { paddingBottom: room }]}
          >
            <View>
              <Image source={star} style={styles.bigStar} />
              <Image source={star} style={styles.smallStar} />
              <GradientText
                active
                colors={PALE}
                start={LEFT}
                end={RIGHT}
                text={t('identitySelect.title')}
                textStyle={styles.title}
              />
            </View>
            <Text style={styles.words}>{t('identitySelect.description')}</Text>
            <View role="radiogroup" style={styles.cards}>
              {IDENTITIES.map(this.#card)}
            </View>
          </ScrollView>
        )}
      </TitledPage>
    )
  }

  #card = (identity: Identity) => {
    const { selected, select } = this.#vm
    const { title, sign, colour, light } = LOOKS[identity]
    const isSelected = identity === selected
    return (
      <DebounceButton
        key={identity}
        testID={`identity-${identity}`}
        accessibilityRole="radio"
        aria-checked={isSelected}
        accessibilityLabel={t(title)}
        activeOpacity={0.8}
        style={[styles.card, isSelected && { borderColor: colour }]}
        onPress={() => select(identity)}
      >
        {isSelected && <LinearGradient colors={light} style={StyleSheet.absoluteFill} />}
        <Image source={sign} style={[styles.sign, isSelected && { tintColor: colour, opacity: 1 }]} />
        <Text
          numberOfLines={1}
          adjustsFontSizeToFit
          style={[styles.name, isSelected && { color: colour, fontWeight: '600' }]}
        >
          {t(title)}
        </Text>
      </DebounceButton>
    )
  }
}

const styles = responsiveStyles(() => ({
  // Leaves room for the meteors of the background.
  content: { flexGrow: 1, paddingTop: W(240), paddingHorizontal: W(42), alignItems: 'center' },
  title: { fontSize: W(48), lineHeight: W(68), textAlign: 'center' },
  bigStar: { position: 'absolute', top: W(-48), left: W(-66), width: W(64), height: W(64) },
  smallStar: { position: 'absolute', right: W(-36), bottom: 0, width: W(32), height: W(32) },
  words: {
    marginTop: W(16),
    fontSize: W(28),
    lineHeight: W(40),
    textAlign: 'center',
    color: Palette.textQuiet,
  },
  cards: { marginTop: W(40), alignSelf: 'stretch', flexGrow: 1, maxHeight: W(552), gap: W(32) },
  /** Lower on low screens, so that both can be seen. */
  card: {
    flexGrow: 1,
    minHeight: W(180),
    paddingHorizontal: W(56),
    borderRadius: W(40),
    borderWidth: 2,
    borderColor: 'transparent',
    overflow: 'hidden',
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(48),
    backgroundColor: Palette.glass,
  },
  sign: { width: W(140), height: W(140), opacity: 0.6 },
  name: { flex: 1, fontSize: W(44), lineHeight: W(60), color: Palette.text },
  hint: {
    marginTop: W(16),
    fontSize: W(22),
    lineHeight: W(30),
    textAlign: 'center',
    color: Palette.textQuiet,
  },
}))
