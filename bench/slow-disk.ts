// A disk that needs its time to flush, as most rented machines have it. SQLite and Node wait for it where they would wait
// for a real one.
import { spawnSync } from 'node:child_process';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import type { Environment } from '../server/backend/settings';

const SOURCE = fileURLToPath(new URL('slow-disk.c', import.meta.url));

/** The settings that give a server process such a disk. Undefined where there is no C compiler. */
export function slowDisk(flushMs: number): Environment | undefined {
  const library = join(tmpdir(), 'morvalo-slow-disk.so');
  const { status } = spawnSync('cc', ['-shared', '-fPIC', '-o', library, SOURCE, '-ldl'], {
    stdio: 'inherit',
  });
  return status === 0 ? { LD_PRELOAD: library, FLUSH_MS: String(flushMs) } : undefined;
}
