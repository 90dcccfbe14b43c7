// Stand-ins for the device in tests: a storage that can fail, and a phone shell that writes down what it is asked.

import { onTestFinished, vi } from 'vitest';
import { setFields } from '../../../game/core/records';
import type { NativeBridge } from '../native-bridge';

export function standInStorage(content: Record<string, string> = {}) {
  const storage = {
    content,
    writes: 0,
    unreadable: false,
    /** Writes to keys that match fail as on a full disk. */
    fullFor: undefined as RegExp | undefined,
    getItem(key: string): string | null {
      if (storage.unreadable) throw new Error('access denied');
      return content[key] ?? null;
    },
    setItem(key: string, value: string): void {
      if (storage.fullFor?.test(key)) throw new Error('quota exceeded');
      storage.writes += 1;
      content[key] = value;
    },
    removeItem: (key: string) => delete content[key],
  };
  vi.stubGlobal('localStorage', storage);
  return storage;
}

export function standInShell(info = { version: '1.0', build: '10' }) {
  const calls: string[] = [];
  const heard = { back: () => {}, state: (_isActive: boolean) => {} };
  const listen = (change: Partial<typeof heard>) => {
    setFields(heard, change);
    return () => {};
  };
  const bridge = {
    app: {
      getInfo: async () => info,
      onStateChange: (state) => listen({ state }),
      onBackButton: (back) => listen({ back }),
      minimize: () => calls.push('minimize'),
    },
    haptics: {
      impact: (style) => calls.push(style),
      notification: (type) => calls.push(type),
      selectionStart: () => calls.push('start'),
      selectionEnd: () => calls.push('end'),
    },
  } satisfies NativeBridge;
  window.MVNative = bridge;
  onTestFinished(() => void Reflect.deleteProperty(window, 'MVNative'));
  return { bridge, calls, heard };
}
