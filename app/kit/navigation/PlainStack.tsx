import { HeaderBackContext } from '@react-navigation/elements';
import {
  NavigationProvider,
  type ParamListBase,
  type StackActionHelpers,
  type StackNavigationState,
  StackRouter,
  type StackRouterOptions,
  useNavigationBuilder,
} from '@react-navigation/native';
import type {
  NativeStackNavigationEventMap,
  NativeStackNavigationOptions,
  NativeStackNavigatorProps,
} from '@react-navigation/native-stack';
import { useContext, useLayoutEffect } from 'react';
import { Keyboard, Platform, StyleSheet, View, type ViewStyle } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';
import { StackHeader } from './StackHeader';

const toPrevious = { title: undefined, href: undefined };

/**
 * The stack inside windows, made of plain views. Android's own looks for the app's root among the views around it, and
 * ends the app in a window, where there is none (`setupFragmentManager` in `ScreenContainer.kt`).
 */
export function PlainStack(props: NativeStackNavigatorProps) {
  const { state, descriptors, render } = useNavigationBuilder<
    StackNavigationState<ParamListBase>,
    StackRouterOptions,
    StackActionHelpers<ParamListBase>,
    NativeStackNavigationOptions,
    NativeStackNavigationEventMap
  >(StackRouter, props);
  const outerBack = useContext(HeaderBackContext);

  // Or the keys would go on to a field of the screen that was covered.
  const frontKey = state.routes[state.index]?.key;
  useLayoutEffect(() => () => Keyboard.dismiss(), [frontKey]);

  return render(
    <View style={globalSS.flex1}>
      {state.routes.map((route, index) => {
        const { options, navigation, render: renderScreen } = descriptors[route.key]!;
        const back = index > 0 ? toPrevious : outerBack && toPrevious;
        const isCovered = index !== state.index;
        return (
          <View
            key={route.key}
            collapsable={false}
            aria-hidden={isCovered}
            style={[StyleSheet.absoluteFill, globalSS.bg_color_secondary, isCovered && covered]}
          >
            {options.headerShown === false ? null : (
              <NavigationProvider route={route} navigation={navigation}>
                <StackHeader back={back} options={options} route={route} navigation={navigation} />
              </NavigationProvider>
            )}
            <View collapsable={false} style={[globalSS.flex1, options.contentStyle]}>
              <HeaderBackContext value={back}>{renderScreen()}</HeaderBackContext>
            </View>
          </View>
        );
      })}
    </View>,
  );
}

/** Android would drop the views of what isn't displayed, and with them its pages, maps and places in lists. */
const covered: ViewStyle =
  Platform.OS === 'web' ? { display: 'none' } : { opacity: 0, pointerEvents: 'none' };
