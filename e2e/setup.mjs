import { chromium } from '../scripts/chromium.mjs';
import { exportWeb } from '../scripts/exportWeb.mjs';

/** Once for each run: the browser and the app that all tests share. */
export default async function setup() {
  process.env.CHROMIUM = await chromium();
  await exportWeb();
}
