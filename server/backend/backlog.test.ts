/*
 * Checks that a Backlog pauses between frames: a callback queued with setImmediate before the
 * first frame is carried out must run before the second.
 */
import { setImmediate } from 'node:timers';
import { expect, it } from 'vitest';
import { Backlog } from './backlog';

it('lets the others be heard between two frames of one socket', async () => {
  const heard: string[] = [];
  const hear = async (frame: string) => void heard.push(frame);
  const backlog = new Backlog(hear, () => {});
  for (const frame of ['first', 'second']) backlog.add(frame);
  setImmediate(() => hear('somebody else'));
  await backlog.done;
  expect(heard).toEqual(['first', 'somebody else', 'second']);
});
