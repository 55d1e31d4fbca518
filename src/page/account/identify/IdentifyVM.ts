import { makeAutoObservable, runInAction } from 'mobx'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { WayOut } from '../../../components/dialogs/WayOut'
import { appEvents } from '../../../core/AppEvents'
import { t } from '../../../i18n/KeyedI18n'
import { isAndroid } from '../../../native/platform'
import { requireUser } from '../../../services/account/askForUser'
import { IdCardUtil } from '../../../services/account/IdCardUtil'
import { ServerRecord } from '../../../services/lists/ServerRecord'
import { ApiClient } from '../../../services/requests/ApiClient'
import { serverNow } from '../../../services/requests/serverNow'
import type { UserInfo } from '../../../services/saved/LocalCacheStore'
import { toast, toastError } from '../../../services/Toast'
import { TextCheckUtil } from '../../../services/values/TextCheckUtil'

const LONGEST = 200

/** The server's only kind of document: a resident's ID card. */
const RESIDENT_ID_CARD = 0

/** Proof of who somebody is. Once the server believes it, it stays as it is. */
export class IdentifyVM {
  idName = ''
  idNumber = ''
  /** A certified adult: there's nothing left to write. */
  isCertified = false
  isSubmitting = false
  readonly record = new ServerRecord(async () => {
    const user = await requireUser()
    this.#take(user)
    return user
  })
  readonly alert = new ScreenAlert('IdentifyPage')
  /** An identity number waits nowhere, least of all on the phone: who loses it writes it again. */
  readonly wayOut = new WayOut(this.alert, [], { isUnsaved: () => this.isWritten })
  readonly #close: () => void
  readonly #words: 'identify' | 'identifyModal'

  /**
   * @param close leaves the page, if it's still open
   * @param words whose texts it tells: servers may have others for each
   */
  constructor(close: () => void, words: 'identify' | 'identifyModal' = 'identify') {
    this.#close = close
    this.#words = words
    makeAutoObservable(this, { record: false, alert: false }, { autoBind: true })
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

  /** The field was left. */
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
    try {
      const { data } = await ApiClient.doPostRequest('/api/user/userRealNameAuthentication', {
        name,
        idNumber,
        documentType: RESIDENT_ID_CARD,
      })
      if (!data) return toast(t('identify.toast.authentication_failed_please_re_authenti'))
      toast(t(`${this.#words}.toast.authentication_is_successful_information`))
      appEvents.emit('REALNAME_CERTIFIED')
      this.#close()
    } catch (error) {
      toastError(error)
    } finally {
      runInAction(() => {
        this.isSubmitting = false
      })
    }
  }

  /** What isn't proven yet would have to be written again. */
  get isWritten() {
    return !this.isCertified && Boolean(this.idName || this.idNumber)
  }

  #take(user: UserInfo) {
    if (!Object.keys(user).length) return
    runInAction(() => {
      this.isCertified = IdCardUtil.isAdultCertified(user.isCertified, user.age)
      // What somebody has begun to write is newer, unless it can't count any more.
      if (this.isCertified || !this.idName) this.idName = String(user.realName ?? '')
      if (this.isCertified || !this.idNumber) this.idNumber = String(user.idNumber ?? '')
    })
  }
}

/** Android's fields take no more. */
const typed = (text: string) => TextCheckUtil.removeEmojis(isAndroid ? text.slice(0, LONGEST) : text)

const cut = (text: string) => (text.trim().length > LONGEST ? text.trim().slice(0, LONGEST) : text)
