import { uuid } from '../../../native/host/uuid'
import { WsButtonType } from '../ChatConstants'
import type { DeviceTextStatusFrame, OutgoingFrame } from '../frames'
import type { ReadyPhoto } from './PhotoTurn'
import type { SaidBy } from './reportChatSendDispatched'

/**
 * What the server has made of a message, as far as the phone knows.
 *
 * | value     | since                                 | a retry     | when the user goes on |
 * | --------- | ------------------------------------- | ----------- | --------------------- |
 * | unaware   | never sent, or "missing", "denied"    | sends it    | back into the input   |
 * | unsure    | sent                                  | asks for it | the server is asked   |
 * | answering | "started", or "hello" after a photo   | asks for it | nothing to do         |
 * | refusing  | "failed", "rejected", "unavailable"   | asks for it | back into the input   |
 */
type ServerState = 'unaware' | 'unsure' | 'answering' | 'refusing'

/** One attempt to get an answer to a message. */
export interface TextReply {
  /** The same for all attempts: the server answers an id only once. */
  readonly id: string
  /** Starts at 1; a retry is a new record with the next number. */
  readonly attempt: number
  readonly value: string
  /** With or without text. The server knows photos by no id, but names them in the chat history. */
  readonly photo?: ReadyPhoto
  readonly buttonType: WsButtonType
  /** The chat model selected when the message was sent. */
  readonly modelId?: string
  /** Only typed text is ever put back into the input. */
  readonly isTyped: boolean
  readonly by?: SaidBy
  /** Sent as "device_text_retry", because the server may already have the message. */
  readonly isRepeat: boolean
  serverState: ServerState
  /** preparing: waits until the server listens. sent: waits for the answer. failed: waits for the user to retry. */
  stage: 'preparing' | 'sent' | 'failed'
  /** Where it was sent last; empty before. The server answers it in no other session. */
  sessionId: string
  /** Milliseconds since the epoch by which the answer must have begun. */
  deadline: number
  /** Since it was sent the role has begun to speak, which is probably the answer. */
  hasBegun: boolean
  /** Only while sent: the message's state is polled. */
  isPolled: boolean
}

const FRESH = { stage: 'preparing', deadline: 0, hasBegun: false, isPolled: false } as const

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
  sessionId: '',
  isRepeat: false,
  serverState: 'unaware',
})

/** `modelId`, the model chosen now, takes the place of one with which the server didn't answer. */
export const nextAttempt = (failed: TextReply, modelId: string | undefined): TextReply => ({
  ...failed,
  ...FRESH,
  modelId: mayBeAnswered(failed) ? failed.modelId : modelId,
  attempt: failed.attempt + 1,
  isRepeat: failed.serverState !== 'unaware' && !failed.photo,
  serverState: failed.serverState === 'unaware' ? 'unaware' : 'unsure',
})

/** A reply from the role may be the answer to this message. */
export const mayBeAnswered = ({ serverState }: TextReply) =>
  serverState === 'unsure' || serverState === 'answering'

/**
 * What to do with a message whose answer is no longer awaited: "restore" puts it back into the input, "keep" leaves it
 * with the server, "ask" asks the server about it.
 */
export function afterGivingUp({ isTyped, photo, serverState, hasBegun }: TextReply) {
  if (!isTyped || serverState === 'answering') return 'keep'
  if (serverState !== 'unsure') return 'restore'
  return hasBegun && photo ? 'keep' : 'ask'
}

/** Whether the frame refers to this attempt. */
export const isAbout = (frame: DeviceTextStatusFrame, reply: TextReply | undefined): reply is TextReply =>
  frame.client_message_id === reply?.id && frame.client_attempt === reply?.attempt

/** The first attempt; the server doesn't know the message yet. */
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
 * Asks about a message that the server may have: to answer it if it hasn't yet ("again"), to report its state
 * ("status"), or to speak its answer once more ("voice").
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
