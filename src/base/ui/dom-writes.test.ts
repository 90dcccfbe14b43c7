// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { restartClass, setText } from './dom-writes';

it('writes a text once', () => {
  const element = document.createElement('div');
  setText(element, '<b>');
  const written = element.firstChild;
  setText(element, '<b>');
  expect(element.firstChild).toBe(written);
  expect(element.textContent).toBe('<b>');
});

it('restarts ten animations with one forced layout', async () => {
  const layout = vi.spyOn(HTMLElement.prototype, 'offsetWidth', 'get');
  const elements = Array.from({ length: 10 }, () =>
    Object.assign(document.createElement('div'), { className: 'pop' }),
  );
  for (const element of elements) restartClass(element, 'pop');
  expect(elements[9].className).toBe('');
  await Promise.resolve();
  expect([layout.mock.calls.length, elements[9].className]).toEqual([1, 'pop']);
});
