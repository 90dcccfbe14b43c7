// The search for a quick match with `readyScreen` switched off: how many real players there are, and their creatures.
import { goBack } from '../../../../base/ui/back/go-back';
import { ticking } from '../../../../base/ui/markup';
import type { Screen } from '../../../../base/ui/navigation';
import { funFlags } from '../../../../game/core/flags';
import { t } from '../../../../game/core/texts';
import { olderWaitHTML } from '../../ready/older';
import type { SearchView } from './screen';

const TIP_MS = 5000;
/**
 * The flag is read once, when the module loads, so switching it later does not change the tips.
 */
const TIPS = [
  'cover',
  'bush',
  'aim',
  'water',
  'charge',
  funFlags.on('specials') ? 'special' : 'hold',
  'top4',
  'types',
  'move',
] as const;

/**
 * Set on each entry, so that every visit begins with the first tip rather than wherever the clock
 * happens to be.
 */
let openedAt = 0;

export const olderSearchScreen: Screen<SearchView> = {
  enter() {
    openedAt = Date.now();
  },
  render({ arg: { fighter, status, roster, secondsLeft } }) {
    // The player counts too: no guests gives 1, which reads as still searching. Guests whose
    // creature is null are counted but not drawn.
    const count = 1 + roster.guests.length;
    return olderWaitHTML({
      title: t('mm.ready.kicker'),
      count,
      countNote: t(count > 1 ? 'mm.count.found' : 'mm.count.searching'),
      players: [roster.host, ...roster.guests].filter((creature) => creature !== null),
      own: fighter,
      status,
      tip: ticking(tipNow),
      countdown: secondsLeft,
      countLabel: t('mm.ready.countlabel'),
      onCancel: goBack,
    });
  },
};

/**
 * After 12 seconds, 12000 / 5000 rounds down to 2, the third tip; after nine tips, at 45 seconds,
 * it begins again. The absolute value keeps the index valid if the clock is set back.
 */
function tipNow(): string {
  return t(`results.tip.${TIPS[Math.floor(Math.abs(Date.now() - openedAt) / TIP_MS) % TIPS.length]}`);
}
