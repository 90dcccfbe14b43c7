// The intro waits at its gate here, which is what a player on a slow connection sees longest.
import { openLayer } from '../../../../base/ui/overlays';
import { pageElement } from '../../../../base/ui/page';
import type { Stop, Tour } from '../../../../base/ui/testing/tour';
import { t } from '../../../../game/core/texts';
import { SPECIES_IDS } from '../../../../game/rules/creatures';
import type { CardIntroKind } from '../types';
import { playCardIntro, stopCardIntro } from '.';

/**
 * Names of quite different lengths, used again from the start when there are more than six
 * players: seat 6 gets the first one.
 */
const NAMES = ['Maximiliana Wombat', 'Rex', 'SwiftOtter42', 'Juniper', 'Kai', 'NightOwl'];

export const TOUR: Tour = {
  'intro-solo': atGate('solo', 10, 1),
  'intro-versus': atGate('versus', 6, 3),
  'intro-duos': atGate('duos', 10, 2),
  'intro-trios': atGate('trios', 12, 3),
};

/**
 * Seats become teams by whole division: at a team size of 3, seats 0 to 2 are team 0 and seats 3
 * to 5 are team 1. Seat 0 is always the local player.
 */
function atGate(kind: CardIntroKind, count: number, teamSize: number): Stop {
  const players = SPECIES_IDS.slice(0, count).map((sp, seat) => {
    const [name, team] = [NAMES[seat % NAMES.length], Math.floor(seat / teamSize)];
    return { sp, name, team, lvl: 2 + seat, stage: seat % 3, isLocal: seat === 0 };
  });
  const open = () =>
    new Promise<void>((reached) => {
      // Being asked for the gate is the sign that the intro has reached it, and that resolves
      // `open`. The promise handed back never settles, so the intro stays there until its own time
      // limit.
      const gate = () => new Promise(() => reached());
      playCardIntro(
        kind,
        players,
        { gate, progress: () => ({ frac: 0.6, label: t('match3d.veil.preparing') }) },
        () => {},
      );
      // The tour measures the top layer, and closes it.
      openLayer({ content: () => null, isStill: true, onClose: stopCardIntro }).el.append(
        pageElement('pcIntro'),
      );
    });
  return { open };
}
