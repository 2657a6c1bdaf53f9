/*
 * Shows the small badges of the kit and the circles that stand for people, all from fixed data and
 * without state.
 */
import { Text } from 'react-native';

import { Example } from '@/app/gallery/Example';
import { Row } from '@/app/kit/layouts/boxes';
import { FormRequiredView } from '@/app/kit/rows/FormRequiredView';
import { TextBadge } from '@/app/kit/rows/TextBadge';
import { TextBadgeSmall } from '@/app/kit/rows/TextBadgeSmall';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { DRICircle } from '@/app/widgets/people/DRICircle';

/**
 * Five names, so that one list can supply all three cases below. They mix accents, a single short
 * word and ordinary full names.
 */
const people = ['Ana Núñez', 'Élodie Marchand', 'Li', 'Tom Baker', 'Sam Roe'].map((name) => ({ name }));

/**
 * The slices give one and four people. The last circle gets all five names together with a count
 * of 3, so the list is longer than the count.
 */
export const Badges = () => (
  <>
    <Example state="Count, state, number, required">
      <Row spaceBetween>
        <TextBadge text={12} accessibilityLabel="count" />
        <TextBadge text="Completed" addlStyles={{ badge: { backgroundColor: globalStyles.colorSuccess } }} />
        <TextBadgeSmall text="#10422" />
        <FormRequiredView visible accessibilityLabel="Meter-ReqView">
          <Text style={globalSS.fs3}>Meter reading</Text>
        </FormRequiredView>
      </Row>
    </Example>
    <Example state="People: one, four, more">
      <Row spaceBetween>
        <DRICircle dri={people.slice(0, 1)} />
        <DRICircle dri={people.slice(0, 4)} />
        <DRICircle dri={people} count={3} />
      </Row>
    </Example>
  </>
);
