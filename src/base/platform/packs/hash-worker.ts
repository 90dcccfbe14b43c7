// Hashes one container off the page's thread. Any answer that is not text means failure.
import { digestOf } from '../digest';

addEventListener('message', async ({ data }: MessageEvent<Blob>) => {
  postMessage(await digestOf(data).catch((error) => ({ error: String(error) })));
});
