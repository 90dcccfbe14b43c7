// What holds for a whole process that serves.
import { setFlagsFromString } from 'node:v8';
import { connectReports } from '../src/game/core/report';

export function prepareProcess(): void {
  // Left alone, the heap may grow to four times what is in use before it is collected.
  setFlagsFromString('--heap-growing-percent=30');
  // The log is the caught failures. What players send never stands in it.
  connectReports({
    now: Date.now,
    warn: (label, message) => console.warn(new Date().toISOString(), label, message),
    note: () => {},
  });
}
