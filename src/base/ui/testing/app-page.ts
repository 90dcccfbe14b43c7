// The app page's own markup in a test document, and a way to lend the registry a module for one test.

import { readFileSync } from 'node:fs';
import { onTestFinished } from 'vitest';
import { withFields } from '../../../game/core/records';
import { MV, type Registry } from '../../../game/core/registry';

export function mountAppPage(): void {
  document.body.innerHTML = /<body>(.*)<\/body>/s.exec(readFileSync('index.html', 'utf8'))?.[1] ?? '';
}

/** Only the members that the test needs have to be there. */
export function lend(modules: { [Name in keyof Registry]?: unknown }): void {
  withFields(MV, modules);
  onTestFinished(() => {
    for (const name of Object.keys(modules)) Reflect.deleteProperty(MV, name);
  });
}

export function tap(selector: string): void {
  const control = document.querySelector<HTMLElement>(selector);
  if (!control) throw new Error(`Nothing to tap: ${selector}`);
  control.click();
}

export function textOf(selector: string): string | undefined {
  return document.querySelector(selector)?.textContent?.trim();
}
