// Where friend links lead.
import { deployment } from '../../../base/platform/deployment';

export function linkOrigin(): string {
  return deployment.linkOrigin || deployment.backendOrigin || location.origin;
}
