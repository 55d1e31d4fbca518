import { ChatScreenModel } from './ChatScreenModel'
import { Clips } from './clips/Clips'
import { Connection } from './connection/Connection'
import { Creations } from './creations/Creations'
import { HomeDevices } from './devices/HomeDevices'
import { ChatLogin } from './login/ChatLogin'
import { Prompts } from './prompts/Prompts'
import { Roles } from './roles/Roles'
import { Scene } from './scene/Scene'
import { ChatSocket } from './socket/ChatSocket'
import { TextTurn } from './turn/TextTurn'
import { ReplyPlayback } from './voice/ReplyPlayback'

/**
 * The home screen's store. It owns the model and the parts, and keeps only what concerns several of them: start,
 * reset, end, and the frames' way to the part that reads them.
 */
export class ChatVM {
  readonly model = new ChatScreenModel()

  readonly socket = new ChatSocket(this)
  readonly connection = new Connection(this)
  readonly turn = new TextTurn(this)
  readonly voice = new ReplyPlayback(this)
  readonly scene = new Scene(this)
  readonly clips = new Clips(this)
  readonly roles = new Roles(this)
  readonly login = new ChatLogin(this)
  readonly devices = new HomeDevices(this)
  readonly creations = new Creations(this)
  readonly prompts = new Prompts(this)
}
