/*
 * Names the stops of a tour through the profile, each with a way to open the page and, where
 * needed, the taps that lead on to a layer above it. Stops that should look well filled spread
 * VETERAN, whose save goes through decorate before the page opens; the others do without it.
 */
import type { Stop, Tour } from '../../../base/ui/testing/tour';
import { setFields } from '../../../game/core/records';
import type { SaveRecord } from '../../../game/meta/save-record';
import { openProfile } from '.';

const VETERAN: Stop = { save: 'everything', change: decorate, open: openProfile };

export const TOUR: Tour = {
  'profile-record': VETERAN,
  'profile-settings': { open: () => openProfile({ tab: 'settings' }) },
  'profile-card-frames': { ...VETERAN, taps: ['#pfCard'] },
  'profile-card-badges': { ...VETERAN, taps: ['#pfCard', '[data-card-tab="badges"]'] },
  'profile-card-titles': { open: openProfile, taps: ['#pfCard', '[data-card-tab="title"]'] },
  'profile-trainer-editor': { ...VETERAN, taps: ['#pfEdit'] },
};

function decorate(save: SaveRecord): void {
  // The last creature supplies both the uid for favourite and trophies and the sp inside the
  // card's mastery ids, so all of them point at the same creature.
  const { uid, sp } = save.creatures[save.creatures.length - 1];
  setFields(save, { favoriteUid: uid, creatureTrophies: { [uid]: 1200 }, badges: ['season1'] });
  setFields(save.card, {
    frame: 'master',
    badges: ['r:master', 's:season1', `m:${sp}:3`],
    title: `m:${sp}:3`,
  });
  save.daily.titlesUnlocked = ['committed_explorer'];
}
