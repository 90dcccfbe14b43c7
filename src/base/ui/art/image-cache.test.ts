// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { installImageFallbacks } from './image-cache';

it('hides a lost picture, and asks for it again after a while and when the network is back', () => {
  vi.useFakeTimers();
  installImageFallbacks();
  const image = document.body.appendChild(document.createElement('img'));
  image.src = '/a.webp';
  // Spied on only after the first src is set, so that the count holds just the later requests.
  const attributes = vi.spyOn(image, 'setAttribute');
  const timesAsked = () => attributes.mock.calls.filter(([name]) => name === 'src').length;
  const fails = () => image.dispatchEvent(new Event('error'));
  fails();
  expect([image.dataset.lost, timesAsked()]).toEqual(['1', 0]);
  vi.advanceTimersByTime(2000);
  expect(timesAsked()).toBe(1);
  for (let tries = 0; tries < 5; tries++) {
    fails();
    vi.advanceTimersByTime(60_000);
  }
  // Five more failures, each with a minute to spare, add only two requests to the first: timed
  // tries end at three. The "online" event must then bring a fourth by itself, without a new
  // failure.
  expect(timesAsked()).toBe(3);
  window.dispatchEvent(new Event('online'));
  expect(timesAsked()).toBe(4);
  image.dispatchEvent(new Event('load'));
  expect(image.dataset.lost).toBeUndefined();
});
