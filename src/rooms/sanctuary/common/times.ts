// Waits and stored hours as the sanctuary writes them. The letters are the same in every language.
const [SECOND, MINUTE, HOUR] = [1000, 60_000, 3_600_000];

/** "1h 30m" or "40m". */
export function hoursText(hours: number): string {
  const minutes = Math.round(hours * 60);
  const [h, m] = [Math.floor(minutes / 60), minutes % 60];
  return h > 0 ? `${h}h ${m}m` : `${m}m`;
}

/** In its largest unit alone, rounded up: "2h", "60m", "8s". */
export function roughTime(ms: number): string {
  if (ms > HOUR) return `${Math.ceil(ms / HOUR)}h`;
  return ms > MINUTE ? `${Math.ceil(ms / MINUTE)}m` : `${Math.ceil(ms / SECOND)}s`;
}

/** In its two largest units: "1h 0m", "4m 7s", "3s". */
export function countdownText(ms: number): string {
  const seconds = Math.max(0, Math.ceil(ms / SECOND));
  const [h, m] = [Math.floor(seconds / 3600), Math.floor((seconds % 3600) / 60)];
  if (h > 0) return `${h}h ${m}m`;
  return m > 0 ? `${m}m ${seconds % 60}s` : `${seconds}s`;
}
