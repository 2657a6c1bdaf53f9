import { TabRoute } from '@/app/constants/routes';
import { isInputOnStack } from '@/app/kit/windows/openedWindows';
import type { Routes } from './routes';
import { switchTab } from './switchTab';

/**
 * Opens a screen of the tools tab, from any screen. What stands above it in that tab goes; where that may hold input,
 * the screen opens on top instead.
 */
export function openInTools(
  navigation: Parameters<typeof switchTab>[0],
  place: Routes[typeof TabRoute.TOOLS],
): void {
  const wanted = { ...place, pop: !isInputOnStack() } as Routes[typeof TabRoute.TOOLS];
  switchTab(navigation, TabRoute.TOOLS, wanted);
}
