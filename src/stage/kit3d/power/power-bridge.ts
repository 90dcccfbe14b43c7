// Joins the host's power state to the stage and its governor, and offers the globals that the host calls.

import { urlSwitch } from '../../../base/platform/address';
import { clamp } from '../../../game/core/numbers';
import { withFields } from '../../../game/core/records';
import { thermalLevel } from '../quality/governor';
import type { Stage } from '../stage';
import { thermalGovOn } from './gpu-switches';
import { type PowerCaps, powerCaps, smallScreen } from './power-caps';
import { onPowerChange, type PowerSnapshot, powerState, pullHostPower, setPowerState } from './power-state';

/**
 * Kept so that a second install can drop the first listener; without that, each change would be
 * applied once per install.
 */
let unsubscribe: (() => void) | undefined;

export function currentPowerCaps(): PowerCaps {
  return powerCaps(powerState(), smallScreen(window.innerWidth, window.innerHeight));
}

export function installPowerBridge(getStage: () => Stage | undefined): void {
  unsubscribe?.();
  withFields(window, {
    mvPower: setPowerState,
    mvThermal: (level: unknown) => setPowerState({ thermal: thermalLevel(level) }),
    mvLowPower: (on: unknown) => setPowerState({ lowPower: Boolean(on) }),
    __power: () => ({ ...powerState(), policy: currentPowerCaps() }),
  });
  // The order sets who wins at the start: the address values are merged over the pulled ones. A
  // later push through the globals can still replace either.
  pullHostPower();
  setPowerState(powerFromAddress());
  // `getStage` is called again on each change, so a stage that appears or is swapped after the
  // install is found.
  const apply = (power: PowerSnapshot): void => applyPolicy(getStage(), power);
  unsubscribe = onPowerChange(apply);
  // The pull and the merge above ran before this listener was added, so their result has to be
  // applied once by hand.
  apply(powerState());
}

function applyPolicy(stage: Stage | undefined, power: PowerSnapshot): void {
  if (!stage) return;
  const caps = currentPowerCaps();
  stage.setPowerPolicy(caps.prCap, caps.shadowEveryK, caps.calmFx);
  const governor = stage.governor;
  if (!governor) return;
  governor.capFps = caps.fpsCap;
  governor.thermalAware = thermalGovOn();
  if (governor.thermal !== power.thermal) governor.setThermal(power.thermal);
}

function powerFromAddress(): Partial<PowerSnapshot> {
  const highFps = urlSwitch('highfps');
  const lowPower = urlSwitch('lowpower');
  const thermal = urlSwitch('thermal');
  // Only the presence of a value counts here, so `saver` with the value 0 still turns the saver
  // on.
  const saver = urlSwitch('saver') != null || urlSwitch('fps30') != null;
  // `mobile` is set along with `highFps` because the default cap applies only to mobile devices.
  // Later spreads win, so the saver beats `highfps`. An unreadable `thermal` becomes 0, and 7
  // becomes 3.
  return {
    ...(highFps != null && { mobile: true, highFps: highFps !== '0' }),
    ...(saver && { mobile: true, highFps: false }),
    ...(lowPower != null && { lowPower: lowPower !== '0' }),
    ...(thermal != null && { thermal: clamp(Number(thermal) || 0, 0, 3) }),
  };
}
