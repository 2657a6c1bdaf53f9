// What Android's native side refuses fails the test that draws it.
jest.mock('react-native-svg/lib/commonjs/fabric/PathNativeComponent', () => ({
  __esModule: true,
  default: require('@/testing/android/svgPath').RNSVGPath,
}));

afterEach(() => require('@/testing/android/svgPath').expectReadablePaths());
