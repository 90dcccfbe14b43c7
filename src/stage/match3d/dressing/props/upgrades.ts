// The prop generator and the liquids: large, and off by default, so they are fetched only when their switch is on.
import type * as Liquids from '../../../kit3d/liquids';
import type * as Generator from '../../../kit3d/props';
import { procLiquid3dOn, procProps3dOn } from '../../../kit3d/switches';

export type ProcProps = typeof Generator;

let generator: ProcProps | undefined;
let liquids: typeof Liquids | undefined;

export async function loadUpgrades(): Promise<void> {
  if (procProps3dOn()) generator = await import('../../../kit3d/props');
  if (procLiquid3dOn()) liquids = await import('../../../kit3d/liquids');
}

/** Nothing while the switch is off or the code has not arrived. */
export function procProps(): ProcProps | undefined {
  return procProps3dOn() ? generator : undefined;
}

/** Nothing while the switch is off or the code has not arrived. */
export function createLiquids(scene: Liquids.LiquidScene): Liquids.LiquidBuilder | undefined {
  return liquids && procLiquid3dOn() ? new liquids.LiquidBuilder(scene) : undefined;
}
