// Into a region: its day of rest begins, its field is rolled, and its chests pay as they are reached.
import { mvNow } from '../../../base/platform/clock';
import { announceLevels, commit, leadCreature, S } from '../../../base/save';
import { render } from '../../../base/ui/navigation';
import { toast } from '../../../base/ui/overlays';
import { offered } from '../../../base/ui/slots';
import { funFlags } from '../../../game/core/flags';
import { isOwnKey } from '../../../game/core/own';
import { MV } from '../../../game/core/registry';
import { fmtInt, t } from '../../../game/core/texts';
import { tameShaping } from '../../../game/meta/onboarding/shaping';
import { openChest } from '../../../game/meta/world/chests';
import type { Pickup } from '../../../game/meta/world/field';
import { type PrismaticOdds, regionField } from '../../../game/meta/world/region-field';
import { REGIONS, type RegionId } from '../../../game/meta/world/regions';
import { regionCooldownText, visitRegion } from '../../../game/meta/world/visits';
import { newWalk } from '../../../game/meta/world/walk';
import { levelGateTrophies, oneRoadOn } from '../../../game/rules/economy';
import { showRegionLoadingScreen } from '../loading-screen';
import { cheerAt, startWalk } from '../walk';
import type { Exploration } from '../walk/state';
import { meetCreature } from './taming';

const CHEST_TEXT_COLOUR = '#ffe08a';

/** `onStart` gets the walk before its first step. */
export function enterRegion(id: string, onStart = offered('walkGuide')?.(id)): void {
  const lead = leadCreature();
  // The id comes in as any string. Past this line it is a key of REGIONS, and nothing has been
  // written to the save yet.
  if (!isOwnKey(REGIONS, id) || !lead) return;
  // The visit is committed before there is a field, so a walk that is broken off has still used
  // it. Chests are committed one by one later.
  const visit = commit((save) => visitRegion(save, id, mvNow()));
  if (!visit.ok) {
    explainRefusal(id, visit.reason);
    return;
  }
  const name = t(`region.name.${id}`);
  // Marks the first chest that really pays. If the save refuses one, this stays false and the next
  // chest is tried as the first again.
  let hasPaid = false;
  // Both callbacks name `walk`, which has no value until startWalk returns. They may run only
  // after that, or they would throw.
  const pure = newWalk(regionField(REGIONS[id], lead, Math.random, prismaticOdds()), {
    chest(chest) {
      // collectChest stands on the left so that it runs for each chest. The other way round, the
      // first payment would stop all later ones.
      hasPaid = collectChest(walk, chest, !hasPaid) || hasPaid;
    },
    encounter: (roamer) => meetCreature(roamer, walk.lifetime, id),
  });
  // `id` and `name` come after the spread, so they win over fields of the same name in the
  // region's record.
  const walk: Exploration = startWalk(pure, { ...REGIONS[id], id, name });
  showRegionLoadingScreen(name, id, walk.lifetime, `assets/worlds/cards/${id}.jpg`);
  onStart?.(walk);
}

function explainRefusal(id: RegionId, reason: string): void {
  if (reason === 'cooling') {
    toast(
      t('world.region.cooldown', {
        region: t(`region.name.${id}`),
        time: regionCooldownText(S, id, mvNow()),
      }),
    );
  }
  if (reason === 'locked') {
    const trophies = fmtInt(levelGateTrophies(REGIONS[id].req));
    toast(oneRoadOn() ? t('world.region.lockedTrophies', { trophies }) : t('world.region.lockedLevel'));
  }
  // Runs for any reason, even one without a toast, so the map shows the state that led to the
  // refusal.
  render();
}

function prismaticOdds(): PrismaticOdds {
  // The order decides: a flag that is off beats the forced setting below, and the forced setting
  // beats the shaping of the first taming, which otherwise rules prismatics out.
  if (!funFlags.on('wildPrismatic')) return 'never';
  if (Reflect.get(window, 'mvQaForceWildPrism')) return 'always';
  return tameShaping(S) ? 'never' : 'rare';
}

/** False when the save refused, which the player is told. */
function collectChest(walk: Exploration, chest: Pickup, isFirst: boolean): boolean {
  const opened = commit((save) => openChest(save, Math.random, isFirst));
  if (!opened.ok) return false;
  const { holds, amount, levelsGained } = opened;
  announceLevels(levelsGained);
  cheerAt(walk, chest, t(`world.chest.${holds}`, { n: amount }), CHEST_TEXT_COLOUR);
  // The chest is committed by now. The computed key makes a reward of one entry, so an amount of
  // 50 becomes 50 of whatever `holds` names.
  if (funFlags.on('claimChest'))
    MV.progression.playClaim({ reward: { [holds]: amount }, from: document.querySelector('.walk-prize') });
  return true;
}
