// SQLite's log, to which a commit only writes. Here it is brought to the disk and into the database, on other threads than
// the one that serves everybody.
import { closeSync, fdatasync, fstatSync, openSync } from 'node:fs';
import { promisify } from 'node:util';
import AsyncDatabase from 'libsql/promise';
import { messageOf, report } from '../../../src/game/core/report';

/** With more in it, it is time to bring it into the database. */
export const FULL_LOG_BYTES = 16 * 2 ** 20;
/** Copies all that no reader still needs where it is, and keeps nobody from reading or writing. */
export const CHECKPOINT = 'PRAGMA wal_checkpoint(PASSIVE)';

export class Log {
  private file: number | undefined;
  private flushing = Promise.resolve();
  private nextFlush: Promise<void> | undefined;
  private emptying: Promise<void> | undefined;
  private emptyAtBytes = FULL_LOG_BYTES;

  /** While `pauseCommits` holds, nothing may be committed. */
  constructor(
    private readonly database: string,
    private readonly pauseCommits: (isPaused: boolean) => void,
  ) {}

  /** Resolves once all is on disk that has been committed by now. Who comes during a flush shares the next. */
  flush(): Promise<void> {
    this.nextFlush ??= this.flushing.then(() => {
      this.nextFlush = undefined;
      this.flushing = this.flushNow();
      return this.flushing;
    });
    return this.nextFlush;
  }

  async close(): Promise<void> {
    await this.flush();
    await this.emptying;
    if (this.file !== undefined) closeSync(this.file);
  }

  private async flushNow(): Promise<void> {
    const { size } = fstatSync(await this.flushedFile().catch(endProcess));
    if (size <= FULL_LOG_BYTES) this.emptyAtBytes = FULL_LOG_BYTES;
    if (this.emptying || size <= this.emptyAtBytes) return;
    // If that fails, or another process still reads from it, it grows on until the next time.
    this.emptyAtBytes = size + FULL_LOG_BYTES;
    this.emptying = this.empty()
      .catch((error) => report('store.checkpoint', error))
      .finally(() => {
        this.emptying = undefined;
      });
  }

  private async flushedFile(): Promise<number> {
    // SQLite makes it for the first commit, and keeps it until the database is closed.
    this.file ??= openSync(`${this.database}-wal`, 'r+');
    await promisify(fdatasync)(this.file);
    return this.file;
  }

  /**
   * Most of it while players go on to write, and the rest while their commits wait: SQLite begins a log anew once all of it
   * stands in the database. Only then it still flushes within a commit: once in 16 MB.
   */
  private async empty(): Promise<void> {
    const connection = new AsyncDatabase(this.database, {});
    try {
      await connection.exec(CHECKPOINT);
      this.pauseCommits(true);
      await connection.exec(CHECKPOINT);
    } finally {
      connection.close();
      this.pauseCommits(false);
    }
  }
}

/**
 * Nothing that waits for this flush may be answered, and nothing that comes later: what a system could not write it may have
 * forgotten, so a second try that succeeds proves nothing. A new process reads what is there, and writes it anew.
 */
function endProcess(error: unknown): Promise<never> {
  console.error(
    `The disk does not keep what is written to it (${messageOf(error)}), so the server ends here and must be started anew.`,
  );
  process.kill(process.pid, 'SIGKILL');
  return new Promise(() => {});
}
