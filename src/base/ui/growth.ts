// Style sheets grow with a monitor by their root font size. This is for what is placed in pixels.

const LAPTOP_REM = 16;

/** 1 up to a laptop's size. */
export function growthBeyondLaptop(): number {
  const rem = Number.parseFloat(getComputedStyle(document.documentElement).fontSize);
  return Math.max(1, (rem || LAPTOP_REM) / LAPTOP_REM);
}
