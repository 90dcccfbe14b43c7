// Window functions for screenshot runs on devices, and the scripted navigation stored under `keys.debugNav`.
// Loaded only in development, with `?debug=1`, or when such a script is stored.

import { localStore } from '../../../base/platform/storage';
import { sleep } from '../../../base/platform/with-timeout';
import { S } from '../../../base/save';
import { followLink } from '../../../base/ui/navigation';
import { keys } from '../../../game/core/keys';
import { finiteOr } from '../../../game/core/numbers';
import { isRecord, setFields } from '../../../game/core/records';
import { MEASURES } from './measures';
import { SCENES } from './scenes';

/**
 * Puts measuring and scene functions on window, then plays a stored script if there is one. A
 * script is a record with a list of steps, or a single step by itself. Steps run one after
 * another, each after its own delay, and an error in one is logged without stopping the next.
 */
const STEP_DELAY_MS = 700;

export function installDebugHooks(): void {
  setFields(window, MEASURES, SCENES);
  const script = localStore.getJson(keys.debugNav);
  if (isRecord(script)) void runSteps(Array.isArray(script.steps) ? script.steps : [script]);
}

async function runSteps(steps: unknown[]): Promise<void> {
  // Entries that are not records are dropped without a message and cost no delay.
  for (const step of steps.filter(isRecord)) {
    await sleep(finiteOr(step.delay, STEP_DELAY_MS));
    try {
      runStep(step);
    } catch (error) {
      console.error('[mvDebugNav]', error);
    }
  }
}

/**
 * One step may do several things, in this order: open a view, click, scroll, call a function. View
 * "shop" with arg "gems" becomes the link "shop:gems".
 */
function runStep({ view, arg, click, scrollTo, fn, args }: Record<string, unknown>): void {
  if (typeof view === 'string') followLink(`${view}:${withLead(arg) ?? ''}`);
  if (typeof click === 'string') {
    const control = document.querySelector<HTMLElement>(click);
    if (control) control.click();
    else console.warn('[mvDebugNav] no match for', click);
  }
  if (typeof scrollTo === 'string') document.querySelector(scrollTo)?.scrollIntoView({ block: 'center' });
  // Finds whatever window holds under that name, the hooks installed above included. Names that
  // lead to no function are ignored.
  const hook: unknown = typeof fn === 'string' && Reflect.get(window, fn);
  if (typeof hook === 'function') hook(...(Array.isArray(args) ? args.map(withLead) : []));
}

function withLead(value: unknown): unknown {
  // Lets a script point to the first creature without knowing its uid. With no creatures this is
  // undefined, which a view link turns into an empty argument.
  return value === '__lead' ? S.creatures[0]?.uid : value;
}
