// A wash of colour over the whole screen.

const FLASH_MS = { normal: 380, big: 560 };

export function flashScreen(colour: string, size: keyof typeof FLASH_MS = 'normal'): void {
  const flash = document.body.appendChild(document.createElement('div'));
  flash.className = size === 'big' ? 'chest-flash big' : 'chest-flash';
  flash.style.setProperty('--flash', colour);
  setTimeout(() => flash.remove(), FLASH_MS[size]);
}
