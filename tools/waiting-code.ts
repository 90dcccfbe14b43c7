// Fails a build in which code waits at its own top. WebKit tells of a frame's `load` before such code has run, and where
// two files that are fetched at once share one that waits, it runs the second before what that needs is there.
import type { Plugin } from 'vite';

export function refuseWaitingCode(): Plugin {
  return {
    name: 'refuse-waiting-code',
    apply: 'build',
    enforce: 'post',
    transform: {
      filter: { code: /\bawait\b/ },
      handler(code) {
        const position = waitAtTheTop(this.parse(code));
        if (position !== undefined) this.error('Code must not wait at its own top.', position);
      },
    },
  };
}

/** Where the first `await` stands that belongs to no function. */
export function waitAtTheTop(node: unknown): number | undefined {
  if (typeof node !== 'object' || node === null) return undefined;
  const { type, await: isAwaited, start }: { type?: string; await?: boolean; start?: number } = node;
  if (type === 'AwaitExpression' || isAwaited) return start;
  if (type?.includes('Function')) return undefined;
  for (const part of Object.values(node)) {
    const position = waitAtTheTop(part);
    if (position !== undefined) return position;
  }
  return undefined;
}
