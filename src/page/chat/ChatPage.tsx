import { PageBackground } from '../../components/PageBackground'
import { basePage } from '../../navigation/basePage'

/** The home screen: the role that the user talks with. */
export class ChatPage extends basePage {
  static override pageName = 'ChatPage'
  static override options = {
    topBar: { visible: false },
    statusBar: { visible: false },
    layout: { componentBackgroundColor: '#0D0917' },
    eventName: 'ChatPage',
    eventTitle: '对话页',
  }

  _render() {
    return <PageBackground useHomePageBg />
  }
}
