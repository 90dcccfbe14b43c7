// Mirrors the device's save to the account and back. Whatever played save is replaced, on either side, is copied first.
import { type Backend, BackendError, doc } from '../../../base/backend';
import type { Store } from '../../../base/platform/storage';
import { keys } from '../../../game/core/keys';
import { isRecord } from '../../../game/core/records';
import type { StoredRecord } from '../../../game/meta/migrations';
import { parseRecord, restoreSave } from '../../../game/meta/restore';
import { type ChoicePrints, choicesIn, withChoicesOf } from '../../../game/meta/social/cloud-choices';
import {
  type CloudDocument,
  type CloudMeta,
  type CloudSummary,
  decide,
  forCloud,
  grownFrom,
  isPristine,
  isSameChoice,
  isSameProgress,
  mergeForLocal,
  printOf,
  progressIn,
  progressOf,
  saveIn,
  summarize,
  textForCloud,
} from '../../../game/meta/social/cloud-save';
import { LONGEST_SAVE } from '../../../game/wire/backend/sizes';

export type Question =
  | { status: 'pull'; cloud: CloudDocument }
  | { status: 'conflict'; cloud: CloudDocument; local: CloudSummary };
/** "behind": the device has nothing to lose, and may pull without a question. */
export type SyncResult = { status: 'synced' | 'pushed' | 'too-large' | 'behind' | 'pulled' } | Question;

interface Device {
  store: Store;
  name: string;
  kind: 'ipad' | 'phone';
  /** The trainer has signed out meanwhile, and the device's save is another's. */
  hasLeft(): boolean;
  isRescued(): boolean;
  /** The device's save is now the one that counts. */
  acceptRescue(): void;
  /** Throws when it could not be stored. */
  replaceSave(text: string): void;
  /** The same for a save that only differs in choices, so that the player can go on with it at once. */
  changeChoices(text: string): void;
}

const DOCUMENT_ID = 'save_main';
/** What the device has sent, until it has an answer. Two tabs may send at once. */
const SENT_ID = `${DOCUMENT_ID}_sent`;
const sentId = (print: unknown) => `${SENT_ID}_${print}`;
export const BACKUP_KEY = keys.prefixes.cloudBackup + DOCUMENT_ID;

/** Every operation fails when the backend or the device's storage does. */
export class CloudEngine {
  private readonly uid: string;

  constructor(
    private readonly backend: Pick<Backend, 'uid' | 'read' | 'transaction' | 'serverNow'>,
    private readonly device: Device,
  ) {
    this.uid = backend.uid;
  }

  /** `isThorough` also sends changes that matter to nobody else, such as a setting. */
  async check({ isThorough = false } = {}): Promise<SyncResult> {
    const cloud = await this.readCloud();
    const local = this.readLocal();
    if (cloud) this.hearLateAnswer(cloud);
    const action = decide(local, this.readMeta(), cloud, this.device.isRescued());
    if (!cloud) return local && action === 'push' ? this.push(local, 0) : { status: 'synced' };
    if (!local || action === 'pull') return { status: 'behind' };
    if (action === 'offer') return { status: 'pull', cloud };
    if (action === 'conflict') return { status: 'conflict', cloud, local: summarize(local) };
    const joined = this.takeChoices(cloud, local);
    const textOf = (save: StoredRecord | null) => JSON.stringify(forCloud(save ?? {}));
    const isNews = action === 'push' || !isSameChoice(progressOf(joined), progressIn(cloud));
    if (isNews || (isThorough && textOf(joined) !== textOf(saveIn(cloud))))
      return this.push(joined, cloud.rev);
    this.writeMeta(cloud, this.readMeta()?.needsCopy);
    return { status: 'synced' };
  }

  /** Costs no request while nothing has changed. */
  async pushIfChanged(): Promise<SyncResult> {
    const [local, meta] = [this.readLocal(), this.readMeta()];
    const own = progressOf(local);
    const isUnchanged = meta ? isSameProgress(own, meta) && isSameChoice(own, meta) : isPristine(local);
    return isUnchanged ? { status: 'synced' } : this.check();
  }

  /** The player chose this device's save over the cloud's. */
  async keepDevice(): Promise<SyncResult> {
    const local = this.readLocal();
    return local ? this.push(local, 'any') : this.pull({ isChosen: true });
  }

  /** Without `isChosen`, only over a save that is still untouched. */
  async pull({ isChosen = false } = {}): Promise<SyncResult> {
    const cloud = await this.readCloud();
    if (!cloud) throw new Error('the cloud save is gone');
    const local = this.readLocal();
    if (!isPristine(local) && !isChosen) return this.check();
    const merged = mergeForLocal(this.withUnsentChoices(cloud, local), local);
    const fallback = { name: cloud.summary.name ?? '', device: this.device.kind };
    const { record, damaged } = restoreSave(merged, fallback);
    if (!isPristine(local)) {
      const backup = { at: this.backend.serverNow(), save: local };
      this.device.store.area().setItem(BACKUP_KEY, JSON.stringify(backup));
    }
    this.device.replaceSave(JSON.stringify(record));
    this.writeMeta(cloud, damaged, Number.POSITIVE_INFINITY);
    return { status: 'pulled' };
  }

  /** What was chosen on another device since is chosen here, too. */
  private takeChoices(cloud: CloudDocument, local: StoredRecord): StoredRecord {
    const joined = withChoicesOf(saveIn(cloud) ?? local, local, this.agreedChoices(cloud, local));
    if (joined === local) return local;
    this.device.changeChoices(JSON.stringify(joined));
    this.writeMeta(cloud);
    return joined;
  }

  /** The cloud's save. Where both have made progress, the player has chosen it as it is. */
  private withUnsentChoices(cloud: CloudDocument, local: StoredRecord | null): StoredRecord {
    const [saved, meta] = [parseRecord(cloud.data), this.readMeta()];
    if (!local || !meta || !isSameProgress(progressOf(local), meta)) return saved;
    return withChoicesOf(local, saved, this.agreedChoices(cloud, local));
  }

  /** Unknown where the device's save does not descend from the one that was last the same on both sides. */
  private agreedChoices(cloud: CloudDocument, local: StoredRecord | null): ChoicePrints | undefined {
    const meta = this.readMeta();
    if (!meta || meta.needsCopy || this.device.isRescued()) return;
    // A note of an earlier version says nothing of them, and what the cloud has been sent since is newer.
    return meta.choices ?? choicesIn((cloud.rev === meta.rev ? saveIn(cloud) : local) ?? {});
  }

  private async push(save: StoredRecord, knownRev: number | 'any'): Promise<SyncResult> {
    const [pristine, sent] = [isPristine(save), progressOf(save)];
    const isNewLine = knownRev === 'any' || this.readMeta()?.needsCopy;
    const sender = { deviceId: this.deviceId(), print: printOf(sent) };
    const rev = knownRev === 'any' ? 0 : knownRev + 1;
    this.note(sentId(sender.print), { ...sent, rev, at: this.backend.serverNow() });
    const written = await this.backend.transaction(async (step) => {
      const stored = await step.read(doc('cloudSave', this.uid));
      if (stored && knownRev !== 'any' && stored.rev !== knownRev) return null;
      const data = textForCloud(save, sender, isNewLine ? null : stored);
      if (data.length > LONGEST_SAVE) return 'too-large';
      if (stored && (isNewLine || pristine) && !stored.pristine)
        step.set(doc('cloudSaveBackup', this.uid), stored);
      const next = {
        v: 1,
        rev: (stored?.rev ?? 0) + 1,
        fp: sent.fp,
        pristine,
        updatedAt: this.backend.serverNow(),
        deviceId: sender.deviceId,
        deviceName: this.device.name,
        summary: summarize(save),
        data,
      };
      step.set(doc('cloudSave', this.uid), next);
      return next;
    });
    if (written === 'too-large') return { status: written };
    // Another device was quicker.
    if (!written) return this.check();
    // Unless another tab has come further, or replaced the save.
    if (this.readMeta(sentId(sender.print))) this.writeMeta(written);
    this.device.acceptRescue();
    return { status: 'pushed' };
  }

  /** When another tab syncs meanwhile, the answer may be older than what the device knows by then. */
  private async readCloud(): Promise<CloudDocument | null> {
    const known = this.readMeta()?.rev;
    const cloud = await this.backend.read(doc('cloudSave', this.uid));
    if (this.device.hasLeft()) throw new BackendError('unavailable', 'signed out');
    return this.readMeta()?.rev === known ? cloud : this.readCloud();
  }

  /** Storage that will not answer must not pass for an empty one. */
  private readLocal(): StoredRecord | null {
    const text = this.device.store.area().getItem(keys.save);
    return text ? parseRecord(text) : null;
  }

  /** A page that is put away as it pushes gets none, and another device may have gone on from what it sent. */
  private hearLateAnswer(cloud: CloudDocument): void {
    const print = grownFrom(cloud)[this.deviceId()];
    const sent = this.readMeta(sentId(print)) ?? this.sentByEarlierVersion(cloud);
    if (sent) this.note(DOCUMENT_ID, { ...sent, rev: cloud.rev }, cloud.rev);
  }

  private sentByEarlierVersion(cloud: CloudDocument): CloudMeta | null {
    const sent = this.readMeta(sentId(cloud.fp));
    return sent && isSameProgress(sent, progressIn(cloud)) ? sent : null;
  }

  private readMeta(id = DOCUMENT_ID): CloudMeta | null {
    const { rev, fp, ladder, match, acts, deeds, choices, at, needsCopy } =
      metaMap(this.device.store)[`${this.uid}|${id}`] ?? {};
    if (typeof rev !== 'number' || typeof fp !== 'string') return null;
    const known = (value: unknown) => (typeof value === 'string' ? value : undefined);
    const done = { ladder: known(ladder), match: known(match), acts: known(acts), deeds: known(deeds) };
    const chosen = isRecord(choices) ? choices : undefined;
    return { fp, ...done, choices: chosen, rev, at: Number(at), needsCopy: needsCopy === true };
  }

  /** What was sent up to `settledRev` needs no answer any more. */
  private writeMeta(cloud: CloudDocument, needsCopy = false, settledRev = cloud.rev): void {
    const at = this.backend.serverNow();
    const meta = { ...progressIn(cloud), rev: cloud.rev, at, needsCopy: needsCopy || undefined };
    this.note(DOCUMENT_ID, meta, settledRev);
  }

  private note(id: string, meta: CloudMeta, settledRev = -1): void {
    const { store } = this.device;
    const isSettled = (key: string, rev: unknown) =>
      key.startsWith(`${this.uid}|${SENT_ID}`) && Number(rev) <= settledRev;
    const kept = Object.entries(metaMap(store)).filter(([key, known]) => !isSettled(key, known?.rev));
    store.setJson(keys.cloudMeta, { ...Object.fromEntries(kept), [`${this.uid}|${id}`]: meta });
  }

  private deviceId(): string {
    const { store } = this.device;
    const id =
      store.get(keys.cloudDevice) ?? `d${Date.now().toString(36)}${Math.random().toString(36).slice(2, 8)}`;
    store.set(keys.cloudDevice, id);
    return id;
  }
}

/** The player starts over: the new save will replace the cloud's, however far it has come by the next sync. */
export function noteFreshStart(store: Store): void {
  const marked = Object.entries(metaMap(store)).map(([key, meta]) => [key, { ...meta, needsCopy: true }]);
  if (marked.length) store.setJson(keys.cloudMeta, Object.fromEntries(marked));
}

function metaMap(store: Store): Record<string, StoredRecord | undefined> {
  const stored = store.getJson(keys.cloudMeta);
  const entries = Object.entries(isRecord(stored) ? stored : {});
  return Object.fromEntries(entries.map(([key, meta]) => [key, isRecord(meta) ? meta : undefined]));
}
