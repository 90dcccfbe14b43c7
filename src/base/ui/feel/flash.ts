// A wash of colour over the whole screen.

const FLASH_MS = { normal: 380, big: 560 };

export function flashScreen(colour: string, big = false): void {
  const flash = document.body.appendChild(document.createElement('div'));
  flash.className = big ? 'chest-flash big' : 'chest-flash';
  flash.style.setProperty('--flash', colour);
  setTimeout(() => flash.remove(), big ? FLASH_MS.big : FLASH_MS.normal);
}
