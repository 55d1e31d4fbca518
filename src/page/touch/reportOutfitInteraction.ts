import { EventTracker } from '../../analytics/EventTracker'
import { BuildFlags } from '../../config/BuildFlags'
import type { Id } from '../../core/ids'
import { createLog } from '../../core/log'
import { Scope } from '../../core/Scope'
import { files } from '../../native/files/files'

const log = createLog('reportOutfitInteraction')

/** The fields that may be sent, in this order: ids, numbers and reasons, no personal data. */
const FIELDS = [
  'interaction_attempt_id',
  'reason',
  'slot_id',
  'gesture_kind',
  'hit_mode',
  'duration_ms',
  'required_duration_ms',
  'camera_scale_milli',
  'prior_width_pt',
  'measured_width_pt',
  'expected_width_pt',
  'parent_width_pt',
  'first_width_pt',
  'retry_count',
  'shift_x_pt',
  'shift_y_pt',
  'tilt_x_pt',
  'tilt_y_pt',
  'size_change_pt',
  'same_camera',
  'gyro_active',
  'same_aspect',
  'same_continuity',
  'contact_cycle',
  'tap_count',
  'required_tap_count',
  'active_move_ms',
  'path_permille',
  'required_path_permille',
  'tap_gap_ms',
  'required_gap_ms',
  'cycle',
  'reaction_token',
  'alternate',
  'slot_count',
] as const

export type InteractionFields = { [Field in (typeof FIELDS)[number]]?: unknown }
export type ReportStage = (stage: string, fields?: InteractionFields) => void

const LONGEST_TEXT = 96

const isPlain = (value: unknown) =>
  typeof value === 'boolean' ||
  Number.isFinite(value) ||
  (typeof value === 'string' && value.length <= LONGEST_TEXT)

/** Reports one step of touching an outfit, from loading its pack to the return of the calm clip. */
export function reportOutfitInteraction(
  roleId: Id | undefined,
  clothId: Id | undefined,
  stage: string,
  fields: InteractionFields = {},
) {
  const record: Record<string, unknown> = {
    interaction_schema: 1,
    interaction_stage: stage,
    role_id: String(roleId || ''),
    cloth_id: String(clothId ?? ''),
  }
  for (const field of FIELDS) if (isPlain(fields[field])) record[field] = fields[field]
  EventTracker.customEventWithNode('outfit_interaction', record)
  if (BuildFlags.IS_TEST_PACKAGE) lastEvents.add(record)
}

/** Writes the latest events to a file, for testers. */
class LastEvents {
  #events: object[] = []
  #isSaving = false
  #hasNews = false

  add(record: object) {
    this.#events = [...this.#events, { ...record, interaction_event_ms: Date.now() }].slice(-160)
    this.#hasNews = true
    if (!this.#isSaving) void this.#save()
  }

  async #save() {
    this.#isSaving = true
    // One touch reports several steps at once: they are written together.
    await new Scope().pause(180)
    try {
      while (this.#hasNews) {
        this.#hasNews = false
        await files.write(`${files.caches}/outfit-interaction-events.json`, JSON.stringify(this.#events))
      }
    } catch (error) {
      log.warn('the events could not be kept', { error })
    }
    this.#isSaving = false
  }
}

const lastEvents = new LastEvents()
