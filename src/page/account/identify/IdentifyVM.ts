import { makeAutoObservable, runInAction } from 'mobx'
import { LeaveGuard } from '../../../components/dialogs/LeaveGuard'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { appEvents } from '../../../core/AppEvents'
import { t } from '../../../i18n/KeyedI18n'
import { isAndroid } from '../../../native/platform'
import { fetchUser } from '../../../services/account/fetchUser'
import { IdCardUtil } from '../../../services/account/IdCardUtil'
import { UserCenter } from '../../../services/account/UserCenter'
import { ServerRecord } from '../../../services/lists/ServerRecord'
import { untilReplicated } from '../../../services/RecentWrite'
import { ApiClient } from '../../../services/requests/ApiClient'
import { serverNow } from '../../../services/requests/serverNow'
import { verifyOnFailure } from '../../../services/requests/verifyOnFailure'
import type { UserInfo } from '../../../services/saved/LocalCacheStore'
import { toast, toastError } from '../../../services/Toast'
import { TextCheckUtil } from '../../../services/values/TextCheckUtil'

const LONGEST = 200

/** The only document type that the server accepts. */
const RESIDENT_ID_CARD = 0

/** Form for the real name and ID number. Read-only once the user is verified. */
export class IdentifyVM {
  idName = ''
  idNumber = ''
  /** The server has verified the user as an adult. */
  isCertified = false
  isSubmitting = false
  readonly record = new ServerRecord(async () => {
    const user = await fetchUser()
    this.#take(user)
    return user
  })
  readonly alert = new ScreenAlert('IdentifyPage')
  /** Asks before unsaved input is lost. No draft is stored: an ID number must not stay on the phone. */
  readonly leaveGuard = new LeaveGuard(this.alert, [], { isUnsaved: () => this.isWritten })
  readonly #close: () => void
  readonly #words: 'identify' | 'identifyModal'

  /**
   * @param close closes the form if it is still open
   * @param words prefix of the text keys: the server may have other texts for the dialog than for the page
   */
  constructor(close: () => void, words: 'identify' | 'identifyModal' = 'identify') {
    this.#close = close
    this.#words = words
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    return this.record.start()
  }

  get isSubmitEnable(): boolean {
    return this.idName !== '' && this.idNumber !== ''
  }

  onIdNameChange(text: string) {
    this.idName = typed(text)
  }

  onIdNumberChange(text: string) {
    this.idNumber = typed(text)
  }

  onIdNameSubmit() {
    this.idName = cut(this.idName)
  }

  onIdNumberSubmit() {
    this.idNumber = cut(this.idNumber)
  }

  async onSave() {
    const { idName: name, idNumber, isSubmitting } = this
    if (isSubmitting) return
    if (IdCardUtil.isUnder18ByIdCard(idNumber, new Date(serverNow())))
      return toast(t(`${this.#words}.toast.this_service_is_only_available`))
    this.isSubmitting = true
    const isSameUser = UserCenter.sameUserCheck()
    try {
      const isProved = await submit(name, idNumber)
      if (isProved) await untilReplicated(isVerified)
      if (!isSameUser()) return
      if (!isProved) return toast(t('identify.toast.authentication_failed_please_re_authenti'))
      toast(t(`${this.#words}.toast.authentication_is_successful_information`))
      appEvents.emit('REALNAME_CERTIFIED')
      this.#close()
    } catch (error) {
      toastError(error)
    } finally {
      runInAction(() => (this.isSubmitting = false))
    }
  }

  /** There is input that would be lost if the form closed. */
  get isWritten() {
    return !this.isCertified && Boolean(this.idName || this.idNumber)
  }

  #take(user: UserInfo) {
    if (!Object.keys(user).length) return
    // Later answers leave alone what the user has typed or emptied, unless the form is read-only.
    const isFirst = !this.record.value
    runInAction(() => {
      this.isCertified = IdCardUtil.isAdultCertified(user.isCertified, user.age)
      if (this.isCertified || (isFirst && !this.idName)) this.idName = String(user.realName ?? '')
      if (this.isCertified || (isFirst && !this.idNumber)) this.idNumber = String(user.idNumber ?? '')
    })
  }
}

async function isVerified(): Promise<boolean> {
  const { isCertified, age } = await fetchUser()
  return IdCardUtil.isAdultCertified(isCertified, age)
}

/** Resolves with whether the user is verified now. */
async function submit(name: string, idNumber: string): Promise<boolean> {
  const params = { name, idNumber, documentType: RESIDENT_ID_CARD }
  const reply = await verifyOnFailure(
    ApiClient.mutate('/api/user/userRealNameAuthentication', params),
    isVerified,
  )
  return !reply || Boolean(reply.data)
}

/** Only Android cuts while typing; on iOS that would disturb an input method that is still composing. */
const typed = (text: string) => TextCheckUtil.removeEmojis(isAndroid ? text.slice(0, LONGEST) : text)

const cut = (text: string) => (text.trim().length > LONGEST ? text.trim().slice(0, LONGEST) : text)
