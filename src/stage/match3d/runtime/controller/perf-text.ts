// The developer's box behind the key F.
import { powerState } from '../../../kit3d/power/power-state';
import { loadTimings, resourceTally } from '../start/load-timings';
import type { RunningMatch } from './running-match';

/**
 * Gathers the present figures of renderer, quality, power, loading and simulation into rows of
 * short parts, then joins them into one text. Parts that do not apply are left falsy in the rows
 * and fall out only at the end.
 */
const MIB = 1024 * 1024;

export function perfText({ game, loop, powerCaps }: RunningMatch): string {
  const { stage, state } = game;
  const { governor } = stage;
  const { calls, triangles } = stage.renderer.info.render;
  const { thermal, lowPower, battery } = powerState();
  const { jsKB, otherMB } = resourceTally();
  // A frame cap of 0 reads "off". A battery level below 0 leaves its part out, while 0.5 reads
  // "battery 50%".
  const lines = [
    [`${Math.round(loop.fps)} fps`, `${(1000 / loop.fps).toFixed(1)} ms`],
    [`${calls} calls`, `${(triangles / 1000).toFixed(0)}k tris`, `pr ${stage.pixelRatio.toFixed(2)}`],
    [
      stage.quality + (governor?.mode === 'auto' ? ' (auto)' : ''),
      `shadows ${stage.dynamicShadows ? 'dyn' : 'static'}`,
      `targets ${(stage.targetBytes() / MIB).toFixed(1)} MB`,
    ],
    [
      `cap ${powerCaps.fpsCap || 'off'} (${powerCaps.reason})`,
      `thermal ${thermal}${governor?.thermalAware ? '' : ' (gov off)'}`,
      lowPower && 'low power',
      battery >= 0 && `battery ${Math.round(battery * 100)}%`,
    ],
    [governor?.log.at(-1)],
    [
      `load ${loadTimings.load ?? '?'} ms to first screen`,
      `match ${loadTimings.match ?? '-'} ms`,
      `js ${jsKB} KB`,
      `other ${otherMB} MB`,
    ],
    [`${state.fighters.length} fighters`, `${state.projectiles.length} projectiles`],
  ];
  // Empty parts go first, then whole rows that came out empty, such as the governor's row while
  // its log has no entry.
  return lines
    .map((line) => line.filter(Boolean).join(' · '))
    .filter(Boolean)
    .join('\n');
}
