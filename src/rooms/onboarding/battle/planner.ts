// Says whether the scripted tutorial can be played in 3D, and with whom.
import { assetUrl } from '../../../base/platform/assets';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { castTutorial } from '../../../game/meta/onboarding/tutorial-cast';
import type { SpeciesId } from '../../../game/rules/creatures';
import type { TutorialPlan, TutorialPlanner } from '../../../stage/creatures2d/needs';
import { delivery } from '../../../stage/gate/store';

/**
 * Answers at once whether the scripted tutorial can run in 3D, from the flags, the delivery and a
 * list of models fetched once. The first `plan` that needs the list starts the load and is refused
 * until it ends; `whenReady` lets a caller wait before asking again.
 */
const MODEL_LIST = '3d/creatures.json';

export const tutorial3d = createPlanner();

export function createPlanner(): Required<TutorialPlanner> {
  // Undefined until a load has ended. After a failure it is an empty list, so `plan` no longer
  // reports it as pending and casts from no models.
  let models: unknown[] | undefined;
  let loading: Promise<void> | undefined;
  const planner: Required<TutorialPlanner> = { plan, prime, whenReady, last: null };

  function plan({ sp }: { sp: SpeciesId }): TutorialPlan {
    const why = refusal();
    planner.last = why ? { use3d: false, why } : castTutorial(sp, models ?? []);
    return planner.last;
  }

  function refusal(): string | undefined {
    // Checked first, so that nothing is fetched while a flag is off.
    if (!funFlags.on('tutorial3d') || !funFlags.on('render3d')) return 'flag-off';
    if (!has3d()) return 'no-bundle';
    if (models) return undefined;
    void prime();
    return 'manifest-pending';
  }

  function prime(): Promise<void> | undefined {
    // Calls made during a load share its promise, and so does every call after a success.
    if (has3d()) loading ??= load();
    return loading;
  }

  async function load(): Promise<void> {
    const listed = await fetchModelList();
    models = listed ?? [];
    // A failure is no answer: "Try again" must ask anew.
    if (!listed) loading = undefined;
  }

  async function whenReady(ms: number): Promise<boolean> {
    // True means that the load has ended, even if it brought no list. When time runs out first the
    // answer is false, but the load goes on.
    const loaded = prime()?.then(() => true);
    if (!loaded) return false;
    return Promise.race([loaded, new Promise<boolean>((resolve) => setTimeout(resolve, ms, false))]);
  }

  return planner;
}

function has3d(): boolean {
  return delivery() !== '' || Boolean(MV.match3d?.enabled());
}

async function fetchModelList(): Promise<unknown[] | undefined> {
  try {
    const response = await fetch(assetUrl(MODEL_LIST));
    const listed: unknown = response.ok && (await response.json());
    return Array.isArray(listed) ? listed : undefined;
  } catch {
    return undefined; // the player is offered another try
  }
}
