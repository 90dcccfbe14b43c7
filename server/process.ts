// What holds for a whole process that serves.
import { setFlagsFromString } from 'node:v8';
import { connectReports } from '../src/game/core/report';

const OLDEST_NODE = { major: 20, minor: 19 };

export function prepareProcess(): void {
  warnOfOldNode();
  // Left alone, the heap may grow to four times what is in use before it is collected.
  setFlagsFromString('--heap-growing-percent=30');
  // The log is the caught failures. What players send never stands in it.
  connectReports({
    now: Date.now,
    warn: (label, message) => console.warn(new Date().toISOString(), label, message),
    note: () => {},
  });
}

/** It fails somewhere in a library, with a message that names no cause. */
function warnOfOldNode(): void {
  const [major, minor] = process.versions.node.split('.').map(Number);
  if (major > OLDEST_NODE.major || (major === OLDEST_NODE.major && minor >= OLDEST_NODE.minor)) return;
  const needed = `${OLDEST_NODE.major}.${OLDEST_NODE.minor}`;
  console.warn(`Morvalo needs Node ${needed} or later, and this is ${process.versions.node}.`);
}
