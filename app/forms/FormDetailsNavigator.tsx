import { View } from 'react-native';

import { AppRoute } from '@/app/constants/routes';
import { createStack } from '@/app/kit/navigation/createStack';
import { noHeader, stackOptions } from '@/app/kit/navigation/stackOptions';
import { StackWindow } from '@/app/kit/navigation/StackWindow';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { FormDetailScreen, leaveUnopened, type FormDetailProps } from './filling/FormDetailScreen';
import { questionRoutes } from './filling/questionRoutes';

const stack = createStack();
const { Navigator, Screen } = stack;

/**
 * Fills in a new form or a draft, in a window of its own for as long as it is drawn. Put it in no other: the back key
 * must reach the form, which asks before it drops any answer.
 */
export const FormDetailsNavigator = (props: FormDetailProps) => (
  <StackWindow onClose={() => leaveUnopened(props)}>
    <View testID="selectionList" style={globalSS.flex1}>
      <Navigator screenOptions={stackOptions}>
        <Screen name={AppRoute.FORM_DETAIL} options={noHeader}>
          {() => <FormDetailScreen {...props} />}
        </Screen>
        {questionRoutes(stack)}
      </Navigator>
    </View>
  </StackWindow>
);
