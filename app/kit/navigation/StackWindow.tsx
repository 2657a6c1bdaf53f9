import { HeaderBackContext } from '@react-navigation/elements';
import {
  BaseNavigationContainer,
  DefaultTheme,
  LinkingContext,
  type NavigationAction,
  NavigationIndependentTree,
  ThemeContext,
  useNavigationContainerRef,
} from '@react-navigation/native';
import {
  type ComponentProps,
  type PropsWithChildren,
  useContext,
  useEffectEvent,
  useLayoutEffect,
  useState,
} from 'react';

import { FailureBoundary } from '@/app/kit/layouts/FailureBoundary';
import { LayerContext } from '@/app/kit/windows/LayerContext';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { useWayOut } from '@/app/kit/windows/useUnsavedInput';
import { reportMissingRoutes } from './reportMissingRoutes';

interface StackProps extends PropsWithChildren {
  /** Somebody has gone back from the first screen, by the key or with `goBack`. */
  onClose: () => void;
}

const noLinks = { options: undefined };

function OwnNavigation({ onClose, onMoved, children }: StackProps & { onMoved: (depth: number) => void }) {
  const container = useNavigationContainerRef();
  const theme = useContext(ThemeContext) ?? DefaultTheme;

  const layer = useContext(LayerContext);
  const wayOut = useWayOut();
  const goBack = useEffectEvent(() => {
    if (container.isReady() && container.canGoBack()) container.goBack();
    else wayOut(onClose);
    return true;
  });
  // Registered before what the screens inside register, and so asked after them.
  useLayoutEffect(() => layer.add(() => goBack()), [layer]);

  const unhandled = (action: NavigationAction) => {
    if (action.type === 'GO_BACK' || action.type === 'POP') wayOut(onClose);
    else reportMissingRoutes.onUnhandledAction(action);
  };
  return (
    <NavigationIndependentTree>
      {/* The base form listens to no back key of its own, and leaves the browser's title alone. */}
      <BaseNavigationContainer
        ref={container}
        theme={theme}
        onUnhandledAction={unhandled}
        onStateChange={(state) => {
          reportMissingRoutes.onStateChange(state);
          onMoved(state?.index ?? 0);
        }}
      >
        {/* The header of the screen beneath the window is nothing to those inside. */}
        <HeaderBackContext value={undefined}>
          <LinkingContext value={noLinks}>{children}</LinkingContext>
        </HeaderBackContext>
      </BaseNavigationContainer>
    </NavigationIndependentTree>
  );
}

type StackWindowProps = StackProps & Omit<ComponentProps<typeof RenderModalView>, 'onBackPressed'>;

/**
 * A navigator in a window, for as long as it is drawn. The back key goes to the screen in front, then down the stack,
 * and then closes. Routes outside can't be reached from within: the navigator asks its host for those.
 */
export function StackWindow({ onClose, givesWay, children, ...window }: StackWindowProps) {
  // Only the first screen is known to hold no input.
  const [isAtFirst, setIsAtFirst] = useState(true);
  return (
    <RenderModalView {...window} givesWay={givesWay && isAtFirst}>
      <OwnNavigation onClose={onClose} onMoved={(depth) => setIsAtFirst(!givesWay || depth === 0)}>
        <FailureBoundary place="StackWindow" onClose={onClose}>
          {children}
        </FailureBoundary>
      </OwnNavigation>
    </RenderModalView>
  );
}
