// Stills for the screens before a battle, but only when that battle is itself played in 3D.
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import type { SpeciesId } from '../../../game/rules/creatures';
import { wants3d } from '../../gate/preference';
import { matchStartsIn3d } from '../needs';
import { MVStill } from '../stills';
import { addressOf } from '../stills/addresses';

/** `surface` is "intro" or "onboard". */
export function allow(surface: string, species: SpeciesId): boolean {
  if (!isEnabled() || !MVStill.hasModel(species)) return false;
  if (surface === 'intro') return matchStartsIn3d();
  return surface === 'onboard' && attempt('stills.tutorialPlan', () => tutorialUses3d(species)) === true;
}

export async function upgrade(root: Element | null | undefined, surface: string): Promise<void> {
  if (!root || !isEnabled()) return;
  await MVStill.models();
  await Promise.allSettled([attempt('stills.tutorialPrime', () => MV.tutorial3d?.prime?.())]);
  if (!root.isConnected) return;
  for (const image of root.querySelectorAll('img')) {
    const form = MVStill.ident(addressOf(image));
    if (form && allow(surface, form.sp)) MVStill.load(image, form.sp, form.stage);
  }
}

function isEnabled(): boolean {
  return funFlags.on('matchStill3d') && wants3d();
}

/** Only a probe: the planner must not take it for the plan of the battle. */
function tutorialUses3d(species: SpeciesId): boolean {
  const planner = MV.tutorial3d;
  if (!planner) return false;
  const { last } = planner;
  try {
    return planner.plan({ sp: species }).use3d;
  } finally {
    planner.last = last;
  }
}
