// The player's choices, and the record's own marks.
import { anyNumber, anything, mapOf, oneOf, text, yesNo } from '../checks';
import { field, optional } from '../fields';

export const DEFAULT_BATTLE_TRACK = 'banners-of-ash';

export const SETTINGS = {
  device: field(oneOf(['ipad', 'phone']), 'phone'),
  musicOn: field(yesNo, true),
  sfxOn: optional(yesNo),
  haptics: optional(yesNo),
  showEmotes: optional(yesNo),
  /** Absent while friends may watch. */
  watchPrivacy: optional(oneOf(['nobody'])),
  battleTrack: field(text, DEFAULT_BATTLE_TRACK),
  battleTrackPicked: optional(yesNo),
  /** Where the touch controls were dragged to. The match page checks each entry. */
  controlOffsets: field(mapOf(anything), {}),
  /** Developer switches; they never survive a load. */
  devMode: optional(yesNo),
  unlockAll: optional(yesNo),
  /** How many migrations this record has been through. */
  schema: optional(anyNumber),
};
