// The page's one stage, with its governor and power bridge, and the list of what a match put on it.
import { Light, type Object3D } from 'three';
import { urlSwitch } from '../../base/platform/address';
import { setModelCacheTier } from './models/model-loader';
import { disposeTree } from './models/resources';
import { govFloor } from './power/gpu-switches';
import { installPowerBridge } from './power/power-bridge';
import { QualityGovernor, SHARP_FLOOR_K } from './quality/governor';
import { pickPageTier, rememberAutoTier, type TierChoice } from './quality/tier-choice';
import type { QualityTier } from './quality/tiers';
import { Stage } from './stage';

let stage: Stage | undefined;
let choice: TierChoice | undefined;

/** The page's current tier. The first call chooses it, and should pass the player's graphics setting. */
export function pageTier(playerSetting?: string): QualityTier {
  return pageChoice(playerSetting).tier;
}

/** Makes the stage on the first call; throws when there is no WebGL. */
export function pageStage(canvas: HTMLCanvasElement, playerSetting?: string): Stage {
  if (stage) return stage;
  const { tier, mode, ceiling = 'high' } = pageChoice(playerSetting);
  stage = new Stage(canvas, tier);
  setModelCacheTier(tier);
  if (urlSwitch('govern') !== '0') {
    stage.governor = new QualityGovernor(stage, mode, onGovernedTier);
    stage.governor.ceiling = ceiling;
    stage.governor.sharpK = govFloor(SHARP_FLOOR_K);
  }
  installPowerBridge(currentStage);
  return stage;
}

export function currentStage(): Stage | undefined {
  return stage;
}

/** After a match: takes all but the lights off the stage and frees it. */
export function clearStage(dispose: (object: Object3D) => void = disposeTree): void {
  if (!stage) return;
  const { scene, sun } = stage;
  for (const object of [...scene.children]) {
    if (!(object instanceof Light) && object !== sun.target) dispose(object.removeFromParent());
  }
  stage.releaseGpu();
  stage.invalidateShadows();
}

/** Gives the graphics context back. A later match makes a new stage, on a fresh canvas. */
export function disposePageStage(): void {
  stage?.dispose();
  stage?.renderer.dispose();
  stage?.renderer.forceContextLoss();
  stage = undefined;
}

function pageChoice(playerSetting?: string): TierChoice {
  choice ??= pickPageTier(new URLSearchParams(location.search), playerSetting);
  return choice;
}

function onGovernedTier(tier: QualityTier, reason: string): void {
  choice = { ...pageChoice(), tier };
  setModelCacheTier(tier);
  if (choice.mode === 'auto') rememberAutoTier(tier);
  console.info('[quality]', tier, reason);
}
