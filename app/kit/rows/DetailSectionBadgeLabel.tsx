/*
 * Puts a small number badge before the title of a `DetailSectionLabel` and passes the other props
 * through. The label fills its row unless `flex` is false.
 */
import { numberText } from '@/app/constants/numberText';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { DetailSectionLabel, type DetailSectionLabelProps } from './DetailSectionLabel';
import { TextBadgeSmall } from './TextBadgeSmall';

/**
 * Leaves out `flex`, which the first component adds for itself and the second fixes to false after
 * spreading its props.
 */
export interface DetailSectionBadgeLabelProps extends Pick<
  DetailSectionLabelProps,
  'title' | 'subtitle' | 'subtitle2' | 'isReq' | 'disabled' | 'leftView'
> {
  idBadgeNumber?: number | string | null;
}

/** A label with the number of what it names: "#12 Pump inspection". */
export const DetailSectionBadgeLabel = ({
  idBadgeNumber,
  flex = true,
  ...label
}: DetailSectionBadgeLabelProps & { flex?: boolean }) => (
  <DetailSectionLabel
    {...label}
    flex={flex}
    titleBadge={<TextBadgeSmall text={numberText(idBadgeNumber)} style={globalSS.mr10} />}
  />
);

/** As wide as its content. */
export const DetailSectionBadgeLabelNoFlex = (props: DetailSectionBadgeLabelProps) => (
  <DetailSectionBadgeLabel {...props} flex={false} />
);
