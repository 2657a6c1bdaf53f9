/*
 * Shows a coming-soon placeholder for documents, and declares that its two routes, the tab and the
 * entry in the tools, take no params.
 */
import type { TabRoute, ToolsRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';

declare global {
  interface RouteParams {
    [TabRoute.DOCUMENTS]: undefined;
    [ToolsRoute.DOCUMENTS_NAVIGATOR]: undefined;
  }
}

type Name = typeof TabRoute.DOCUMENTS | typeof ToolsRoute.DOCUMENTS_NAVIGATOR;

export const DocumentsNavigator = (_: ScreenProps<Name>) => <ComingSoon />;
