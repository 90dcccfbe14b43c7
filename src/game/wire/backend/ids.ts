// Ids of accounts and documents.

const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789';
const ID_LENGTH = 20;

/** 20 letters and digits. Never a hyphen: that joins ids in the name of a connection. */
export function newId(fillAtRandom: (numbers: Uint32Array<ArrayBuffer>) => Uint32Array): string {
  return Array.from(
    fillAtRandom(new Uint32Array(ID_LENGTH)),
    (draw) => ALPHABET[draw % ALPHABET.length],
  ).join('');
}
