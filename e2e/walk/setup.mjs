/*
 * Stores what chromium() resolves to in the environment, then waits for the web export.
 */
import { chromium } from '../../scripts/chromium.mjs';
import { exportWeb } from '../../scripts/exportWeb.mjs';

export default async function setup() {
  process.env.CHROMIUM = await chromium();
  await exportWeb({ keepsNames: true });
}
