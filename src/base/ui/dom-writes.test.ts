// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { restartClass, setText } from './dom-writes';

it('writes a text once', () => {
  const element = document.createElement('div');
  // The markup in the text also shows that it lands as plain characters, not as an element.
  setText(element, '<b>');
  const written = element.firstChild;
  // Setting textContent replaces the child node even when the text is equal, so finding the same
  // node afterwards proves that the second call wrote nothing.
  setText(element, '<b>');
  expect(element.firstChild).toBe(written);
  expect(element.textContent).toBe('<b>');
});

it('restarts animations with one forced layout for those still running, and none for the others', async () => {
  const layout = vi.spyOn(HTMLElement.prototype, 'offsetWidth', 'get');
  const [running, idle] = [['pop'], []].map((classes) =>
    Array.from({ length: 10 }, () => {
      const element = document.createElement('div');
      element.classList.add(...classes);
      return element;
    }),
  );
  for (const element of idle) restartClass(element, 'pop');
  await Promise.resolve();
  expect([layout.mock.calls.length, idle[9].className]).toEqual([0, 'pop']);

  // Each element comes twice: the second call must find its restart already queued, or it would
  // put the class straight back.
  for (const element of [...running, ...running]) restartClass(element, 'pop');
  expect(running[9].className).toBe('');
  await Promise.resolve();
  expect([layout.mock.calls.length, running[9].className]).toEqual([1, 'pop']);
});
