// What the two databases differ in: transactions, locks and notices. All other SQL is the same for both.

/** Nothing else may be bound: a boolean makes libsql abort the process. */
export type SqlValue = string | number | null;

/**
 * Runs one statement, whose values are marked `?`. Statements run in the order in which they are asked for, so none
 * needs to wait for the one before. In a transaction one that only writes may fail as late as the commit, and one that
 * reads what was written before may let the whole work run again. "untouched" promises that it reads nothing of the kind.
 */
export type Sql = <Row>(
  statement: string,
  values?: readonly SqlValue[],
  rows?: 'untouched',
) => Promise<Row[]>;

/** The topics that commits have touched; "everything" when some may have been missed. */
export type Notice = readonly string[] | 'everything';

export interface Driver {
  /** The column type of a text that sorts by its bytes. */
  readonly textType: string;
  /** Sees only what is committed. */
  readonly sql: Sql;
  /**
   * Runs `work` while no other transaction holds one of `locks`, and resolves once its changes are on disk. Every
   * process then hears of the topics that it has added. `work` may wait for nothing but its own statements.
   */
  transaction<Result>(
    locks: readonly string[],
    work: (sql: Sql, topics: Set<string>) => Promise<Result>,
  ): Promise<Result>;
  /** Resolves once every transaction has ended that was running when it was asked, whichever process runs it. */
  untilOthersEnd(): Promise<void>;
  /** Resolves once all is on disk that touches one of the topics and can be read now. */
  untilOnDisk(topics: readonly string[]): Promise<void>;
  onNotice(listener: (notice: Notice) => void): void;
  backUp(file: string): Promise<void>;
  close(): Promise<void>;
}
