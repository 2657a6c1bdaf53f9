import { type RouteProp, useNavigation } from '@react-navigation/native';
import type { NativeStackNavigationProp } from '@react-navigation/native-stack';

declare global {
  /** The parameters of every route, by its name. Each screen adds its own, in its own file: see docs/screens.md. */
  // eslint-disable-next-line @typescript-eslint/no-empty-object-type -- filled by the screens
  interface RouteParams {}
}

export type RouteName = keyof RouteParams;

export type Routes = { [Name in RouteName]: RouteParams[Name] };

/** What a screen moves with. A route that its own stack lacks is looked for in the stacks around it. */
export type Navigation<Name extends RouteName = RouteName> = Omit<
  NativeStackNavigationProp<Routes, Name>,
  'getParent'
> & {
  /** The route that holds this screen's stack. It may be a tab, which can't push. */
  getParent():
    | (Pick<Navigation, 'navigate' | 'goBack' | 'canGoBack' | 'setOptions' | 'dispatch'> & {
        getState(): { type: string };
      })
    | undefined;
};

/** A screen that stands under several names takes their union. */
export interface ScreenProps<Name extends RouteName> {
  navigation: Navigation<Name>;
  route: RouteProp<Routes, Name>;
}

/** One of these routes with its parameters, which may be left out where the route needs none. */
export type Destination<Name extends RouteName> = Name extends unknown
  ? undefined extends RouteParams[Name]
    ? { screen: Name; params?: RouteParams[Name] }
    : { screen: Name; params: RouteParams[Name] }
  : never;

/** Opens a stack at one of these screens. */
export type OpenAt<Name extends RouteName> = Destination<Name> & {
  /** False puts the stack's first screen underneath. */
  initial?: boolean;
  /** Goes back to that screen where it is open already. */
  pop?: boolean;
};

/** The parameters of a route that holds a stack: its own, and perhaps the screen at which to open it. */
export type StackParams<Name extends RouteName, Own = unknown> =
  (Own & (OpenAt<Name> | { screen?: never; params?: never })) | undefined;

/** For a view deep inside a screen. */
export const useStackNavigation = () => useNavigation<Navigation>();
