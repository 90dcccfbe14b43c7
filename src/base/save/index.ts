// The save and what is read straight from it. `S` is a live binding: import it, never copy it into a constant.
export type { CreatureRecord, Currency, Reward, SaveRecord } from '../../game/meta/save-record';
export * from './commit';
export * from './dex';
export { removeKeptCopies } from './kept-copies';
export * from './levels';
export { acceptRescue, type SaveOrigin, saveOrigin } from './origin';
export * from './portraits';
export * from './reminders';
export * from './roster';
export { bringBackSave, copyAgain, untilSignInIsBack } from './safe-copy';
export * from './store';
