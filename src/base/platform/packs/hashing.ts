// Hashing a large container would freeze the menus, so a short-lived worker does it. When that fails, the page does.
import { digestOf } from '../digest';

export async function sha256Of(container: Blob, workerLimitMs: number): Promise<string> {
  const answer = await askWorker(container, workerLimitMs).catch(() => undefined);
  return typeof answer === 'string' ? answer : digestOf(container);
}

async function askWorker(container: Blob, limitMs: number): Promise<unknown> {
  const worker = new Worker(new URL('./hash-worker.ts', import.meta.url), { type: 'module' });
  let limit: ReturnType<typeof setTimeout> | undefined;
  try {
    return await new Promise((resolve, reject) => {
      limit = setTimeout(reject, limitMs);
      worker.onmessage = ({ data }) => resolve(data);
      worker.onerror = (event) => {
        event.preventDefault();
        reject(event);
      };
      worker.postMessage(container);
    });
  } finally {
    clearTimeout(limit);
    worker.terminate();
  }
}
