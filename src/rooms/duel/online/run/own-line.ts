// Whose line is down when the host is silent? A device that still reaches the server is not the one.
import { backendIfOnline, doc } from '../../../../base/backend';

let hasAnswered = true;

/** A moment before it matters. */
export function askServer(): void {
  hasAnswered = false;
  backendIfOnline()
    ?.read(doc('chatConfig'))
    .then(
      () => {
        hasAnswered = true;
      },
      () => {},
    );
}

export function isOwnLineDown(): boolean {
  return !navigator.onLine || !hasAnswered;
}
