import { uuid } from '../../../native/host/uuid'
import { WsButtonType } from '../ChatConstants'
import type { DeviceTextStatusFrame, OutgoingFrame } from '../frames'
import type { ReadyPhoto } from './PhotoTurn'
import type { SaidBy } from './reportChatSendDispatched'

/** One attempt to get an answer to a message. */
export interface TextReply {
  /** The message's own id: the server answers it once, however often it is sent. */
  readonly id: string
  /** 1 for the first; a retry is a new record with the next number. */
  readonly attempt: number
  readonly value: string
  /** Goes with the words, or without any. The server knows photos by no id: said again, they are new ones. */
  readonly photo?: ReadyPhoto
  readonly buttonType: WsButtonType
  /** Who answers; a later choice is for later messages. */
  readonly modelId?: string
  /** Else it never lands in the input. */
  readonly isTyped: boolean
  readonly by?: SaidBy
  /** Sent as a question about a message that the server may have, not as a new one. */
  readonly isRepeat: boolean
  /** The server may have it, from this attempt or an earlier one. */
  isKnown: boolean
  /** preparing: waits for the server to listen. sent: waits for the answer. failed: waits for the user. */
  stage: 'preparing' | 'sent' | 'failed'
  /** When the answer has to have begun. */
  deadline: number
  /** The server has announced an answer, of which nothing was heard yet. */
  hasBegun: boolean
  /** The server is at work on it, so that it needs no asking. */
  isAnswering: boolean
  /** The server is asked every other moment how it stands. */
  isAsked: boolean
  /** The server has said that it won't answer this attempt. */
  isRefused: boolean
}

/** An attempt before anything has come of it. */
const FRESH = {
  stage: 'preparing',
  deadline: 0,
  hasBegun: false,
  isAnswering: false,
  isAsked: false,
  isRefused: false,
} as const

type Words = Pick<TextReply, 'value'> &
  Partial<Pick<TextReply, 'photo' | 'buttonType' | 'modelId' | 'isTyped' | 'by'>>

export const firstAttempt = ({
  buttonType = WsButtonType.Conversation,
  isTyped = true,
  ...words
}: Words): TextReply => ({
  ...FRESH,
  ...words,
  buttonType,
  isTyped,
  id: uuid(),
  attempt: 1,
  isRepeat: false,
  isKnown: false,
})

export const nextAttempt = (failed: TextReply): TextReply => ({
  ...failed,
  ...FRESH,
  attempt: failed.attempt + 1,
  isRepeat: failed.isKnown && !failed.photo,
})

/** Whether the server speaks of this attempt. */
export const isAbout = (frame: DeviceTextStatusFrame, reply: TextReply | undefined): reply is TextReply =>
  frame.client_message_id === reply?.id && frame.client_attempt === reply?.attempt

/** The message for the first time. */
export const firstFrame = ({ value, photo, id, attempt }: TextReply, session_id: string): OutgoingFrame =>
  photo
    ? {
        type: 'device_image_text',
        text: value,
        image_text: photo.uploaded.imageText,
        images: [{ key: photo.uploaded.key }],
      }
    : { type: 'device_text', text: value, session_id, client_message_id: id, client_attempt: attempt }

/**
 * About a message that the server may have: answer it if that hasn't happened ("again"), only tell how it stands
 * ("status"), or speak the answer that was given once more ("voice").
 */
export const laterFrame = (
  reply: TextReply,
  session_id: string,
  wish: 'again' | 'status' | 'voice',
): OutgoingFrame => ({
  type: 'device_text_retry',
  text: reply.value,
  client_message_id: reply.id,
  client_attempt: reply.attempt,
  session_id,
  status_only: wish !== 'again',
  ...(wish === 'voice' && { replay_audio: true }),
  button_type: reply.buttonType,
  ...(reply.modelId && { chat_model_id: reply.modelId }),
})
