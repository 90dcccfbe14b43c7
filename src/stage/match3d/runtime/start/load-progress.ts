// How far a start has come, as one fraction over its four stages.
import { clamp01, finiteOr } from '../../../../game/core/numbers';
import type { LoadProgress, LoadStage } from '../../../../game/wire/match-page';
import { matchText } from '../../hud/texts';

/**
 * The order matters: `read` names the first unfinished stage, and the last row once none is left.
 * The weights add up to 1.
 */
const STAGES = [
  { stage: 'assets', weight: 0.35, label: 'load.arena' },
  { stage: 'build', weight: 0.15, label: 'load.preparing' },
  { stage: 'models', weight: 0.35, label: 'load.creatures' },
  { stage: 'settle', weight: 0.15, label: 'load.preparing' },
] as const;

export class StartProgress {
  private readonly fractions: Record<LoadStage, number> = { assets: 0, build: 0, models: 0, settle: 0 };

  /** A stage's fraction only rises. */
  set(stage: LoadStage, fraction: number): void {
    // NaN and infinities count as 0, so a bad fraction cannot lower or finish a stage.
    this.fractions[stage] = Math.max(this.fractions[stage], clamp01(finiteOr(fraction, 0)));
  }

  read(): LoadProgress {
    const open = STAGES.find(({ stage }) => this.fractions[stage] < 1);
    const { stage, label } = open ?? STAGES[3];
    // With `assets` at 1 and `build` at 0.5 this gives 0.35 + 0.075 = 0.425. When done it is
    // exactly 1, free of rounding.
    const frac = open ? STAGES.reduce((sum, row) => sum + row.weight * this.fractions[row.stage], 0) : 1;
    return { frac, stage, label: matchText(label), done: !open };
  }
}
