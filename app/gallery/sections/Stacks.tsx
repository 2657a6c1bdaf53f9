/*
 * A button mounts a small stack of two screens inside a window, and closing the window unmounts it
 * together with the text typed in the editor. The details screen leads to the editor or fails on
 * purpose. The editor reports its text to `useUnsavedInput` and leaves through `leaveUnasked`, so
 * both halves of that pair can be tried here.
 */
import { useState } from 'react';

import { Example } from '@/app/gallery/Example';
import { Button } from '@/app/kit/controls/Button';
import { CustomTextInput } from '@/app/kit/inputs/CustomTextInput';
import { CardNarrow, Page, PageBody } from '@/app/kit/layouts/boxes';
import { createStack } from '@/app/kit/navigation/createStack';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { stackOptions } from '@/app/kit/navigation/stackOptions';
import { StackWindow } from '@/app/kit/navigation/StackWindow';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { leaveUnasked, useUnsavedInput } from '@/app/kit/windows/useUnsavedInput';

/**
 * Merges the two sample names into the app-wide route types, which lets `ScreenProps` and
 * `navigate` accept them. `undefined` means that the screen takes no parameters.
 */
declare global {
  interface RouteParams {
    'Sample details': undefined;
    'Sample editor': undefined;
  }
}

/**
 * Made once per module. Component types created during a render would be new each time, and React
 * would remount the stack and lose its state.
 */
const { Navigator, Screen } = createStack();

function Details({ navigation }: ScreenProps<'Sample details'>) {
  const [isBroken, setIsBroken] = useState(false);
  // Thrown while rendering and not in the press handler, since React error boundaries do not catch
  // errors from event handlers.
  if (isBroken) throw new Error('The sample was told to fail.');
  return (
    <Page>
      <PageBody style={{ gap: 12 }}>
        <Button text="Edit" onPress={() => navigation.navigate('Sample editor')} />
        <Button text="Fail" onPress={() => setIsBroken(true)} />
      </PageBody>
    </Page>
  );
}

function Editor({ navigation }: ScreenProps<'Sample editor'>) {
  const [name, setName] = useState('');
  useUnsavedInput(name);
  return (
    <Page>
      <PageBody style={{ gap: 12 }}>
        <CardNarrow>
          <CustomTextInput title="Name" value={name} onChangeText={setName} />
        </CardNarrow>
        <Button text="Done" onPress={() => leaveUnasked(() => navigation.goBack())} />
      </PageBody>
    </Page>
  );
}

export function Stacks() {
  const [isOpen, setIsOpen] = useState(false);
  // Shared by the window itself and by the link in the header of the first screen, so both ways
  // out do the same.
  const close = () => setIsOpen(false);
  return (
    <Example state="A stack in a window, an editor that asks, a screen that fails">
      <Button text="Open a stack" onPress={() => setIsOpen(true)} />
      {isOpen ? (
        <StackWindow onClose={close}>
          <Navigator screenOptions={stackOptions}>
            <Screen
              name="Sample details"
              component={Details}
              options={{
                headerLeft: () => (
                  <HeaderRightLink label="Close" accessibilityLabel="Close" onPress={close} />
                ),
              }}
            />
            <Screen name="Sample editor" component={Editor} />
          </Navigator>
        </StackWindow>
      ) : null}
    </Example>
  );
}
