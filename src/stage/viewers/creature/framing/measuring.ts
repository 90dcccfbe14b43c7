// Small tools of the fits.
import { type Box3, type Camera, Vector3 } from 'three';
import { type ProjectedBounds, projectBounds } from '../../../kit3d/still-light';

const LONGEST_WORK_MS = 8;

/** The largest value between `least` and `most` that passes, found by halving; `least` when none does. */
export function largestPassing(
  least: number,
  most: number,
  steps: number,
  passes: (value: number) => boolean,
): number {
  let [good, bad] = [least, most];
  for (let step = 0; step < steps; step++) {
    const middle = (good + bad) / 2;
    if (passes(middle)) good = middle;
    else bad = middle;
  }
  return good;
}

/** Like a plain loop, but it pauses for the menus, which share this page's thread. */
export async function eachInTurns<Item>(items: Iterable<Item>, work: (item: Item) => void): Promise<void> {
  let since = performance.now();
  for (const item of items) {
    work(item);
    if (performance.now() - since < LONGEST_WORK_MS) continue;
    await nextTask();
    since = performance.now();
  }
}

/** By a message, since timers crawl in a hidden page. */
export function nextTask(): Promise<void> {
  const { port1, port2 } = new MessageChannel();
  return new Promise((resolve) => {
    port1.onmessage = () => resolve(port1.close());
    port2.postMessage(null);
  });
}

export function projectBox(camera: Camera, box: Box3): ProjectedBounds {
  const { min, max } = box;
  const corners = [min.x, max.x].flatMap((x) =>
    [min.y, max.y].flatMap((y) => [min.z, max.z].map((z) => new Vector3(x, y, z))),
  );
  return projectBounds(camera, corners);
}
