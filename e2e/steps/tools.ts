import type { FrameLocator } from 'playwright-core';

import type { App } from '@/e2e/appTest';

const button = (app: App, name: string) => app.page.getByRole('button', { name, exact: true });

/** From anywhere outside a window: a tap on the tab that is open already leads to its first screen. */
export async function openTool(app: App, name: string): Promise<void> {
  await app.until(async () => {
    await app.byID('toolstab').click();
    return app.byID('Menu Settings').isVisible();
  });
  await button(app, name).click();
}

/** Gives the page of the report service. */
export async function openReport(app: App, name: string): Promise<FrameLocator> {
  await openTool(app, 'Reports');
  await button(app, name).click();
  const report = app.page.frameLocator('iframe').frameLocator('iframe');
  // A frame moves to a process of its own while it loads, and whoever is asking just then hears that it has closed.
  await app.until(() => report.getByRole('img').first().isVisible());
  return report;
}
