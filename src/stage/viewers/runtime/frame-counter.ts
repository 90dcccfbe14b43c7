// Tells a viewer's host every two seconds what the frames have cost.
import type { WebGLRenderer } from 'three';
import type { MessageFields, Send } from '../protocol/envelope';

const STATS_EVERY_MS = 2000;

/** Takes the milliseconds of each drawn frame. `more` is asked when the figures are sent. */
export function frameCounter(
  { info }: WebGLRenderer,
  send: Send,
  more?: () => MessageFields,
): (ms: number) => void {
  let count = { since: 0, frames: 0, ms: 0 };
  return (ms) => {
    count.frames += 1;
    count.ms += ms;
    const elapsed = performance.now() - count.since;
    if (elapsed <= STATS_EVERY_MS) return;
    const { render, memory } = info;
    send('stats', {
      fps: Math.round((count.frames * 1000) / elapsed),
      ms: Number((count.ms / count.frames).toFixed(2)),
      calls: render.calls,
      tris: render.triangles,
      tex: memory.textures,
      geo: memory.geometries,
      ...more?.(),
    });
    count = { since: performance.now(), frames: 0, ms: 0 };
  };
}
