// Joins the pure band to a page: reports get a clock and a console, flags get storage and an address,
// and the registry stands on `window`. Every page calls `connectPage` before anything else.
import { connectFlags, refreshFlags } from '../../game/core/flags';
import { keys } from '../../game/core/keys';
import { MV, type Registry } from '../../game/core/registry';
import { connectReports } from '../../game/core/report';
import { sharedSwitch, urlSwitch } from './address';
import { localStore } from './storage';

type NoteTaker = (channel: string, message: string) => void;

declare global {
  interface Window {
    MV?: Registry;
  }
}

const noteTakers = new Set<NoteTaker>();

export function connectPage(): void {
  window.MV = MV;
  connectReports({
    now: () => Date.now(),
    warn: (label, message) => console.warn(label, message),
    note(channel, message) {
      for (const takeNote of noteTakers) takeNote(channel, message);
    },
  });
  connectFlags({
    readOverrides: () => localStore.getJson(keys.funFlags),
    writeOverrides: (overrides) =>
      overrides ? localStore.setJson(keys.funFlags, overrides) : localStore.remove(keys.funFlags),
    switchedOff: () => sharedSwitch('funoff'),
    switchedOn: (name) => urlSwitch(name) === '1',
    warn: (message) => console.warn(message),
  });
  window.addEventListener('storage', ({ key }) => {
    if (!key || key === keys.funFlags) refreshFlags();
  });
}

/** `takeNote` hears of the first report of each tag. Returns its end. */
export function onFirstReport(takeNote: NoteTaker): () => void {
  noteTakers.add(takeNote);
  return () => noteTakers.delete(takeNote);
}
