import Svg, { Circle, Path } from 'react-native-svg';

interface MapPinProps {
  width?: number;
  height?: number;
  color?: string;
  borderColor?: string;
  circleColor?: string;
}

/** The size of a pin that isn't selected. */
export const SMALL_PIN = { width: 17, height: 23 };

const DARK = '#201F24';
const BOX = '0 0 17 23';
const TEARDROP =
  'M8.08 0.4A7.68 7.68 0 0 1 15.76 8.08C15.76 13 8.08 22.3 8.08 22.3S0.4 13 0.4 8.08A7.68 7.68 0 0 1 8.08 0.4Z';

/** A pin with a dot in its head. */
export const MapPinSVG = ({
  width = 29,
  height = 40,
  color = '#FF3B30',
  borderColor = DARK,
  circleColor = DARK,
}: MapPinProps) => (
  <Svg width={width} height={height} viewBox={BOX}>
    <Path d={TEARDROP} fill={color} stroke={borderColor} strokeWidth={0.8} />
    <Circle cx={8.08126} cy={8.08113} r={3.10811} fill={circleColor} />
  </Svg>
);

/** A pin for a place where all is done. */
export const MapPinCheckSVG = ({
  width = 29,
  height = 40,
  color = '#34C759',
  borderColor = DARK,
}: MapPinProps) => (
  <Svg width={width} height={height} viewBox={BOX}>
    <Path d={TEARDROP} fill={color} stroke={borderColor} strokeWidth={0.8} />
    <Path
      d="M4.4 8.4L7 11L11.8 5.6"
      fill="none"
      stroke="#FFFFFF"
      strokeWidth={1.6}
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  </Svg>
);
