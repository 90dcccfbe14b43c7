export function openProfile(): void {}
