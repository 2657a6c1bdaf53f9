/// <reference types="expo/types/metro-require" />
import { registerRootComponent } from 'expo';
import type { ComponentType } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import { Page, PageBody } from '@/app/kit/layouts/boxes';
import { SafeFrame } from '@/app/kit/layouts/SafeFrame';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { PictureEditorHost } from '@/app/kit/pictures/PictureEditorHost';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { AlertHost } from '@/app/kit/windows/AlertHost';
import { LastingWindowHost } from '@/app/kit/windows/LastingWindow';
import { TouchGuard } from '@/app/kit/windows/TouchGuard';

/** A section is a file in `sections` that exports one component, named after what it shows. */
const files = require.context('./sections', false, /\.tsx$/);
/**
 * Runs once, as the module loads. The pattern takes only .tsx files directly in the folder, and
 * each export becomes a pair of name and component, so an exported Menus gives ['Menus', Menus]. A
 * helper exported beside it would be drawn as a section too. Names serve as React keys, so they
 * have to differ across files.
 */
const sections = files.keys().flatMap((file) => Object.entries(files<Record<string, ComponentType>>(file)));

/** Every component of the kit in its states. "?gallery=Menus" shows one section alone. */
function Gallery() {
  // Needs a browser's window.location. A missing or empty parameter lets all sections through; the
  // match is exact, so a name in the wrong case leaves the page without sections.
  const only = new URLSearchParams(window.location.search).get('gallery');
  return (
    <SafeAreaProvider>
      <TouchGuard>
        <SafeFrame>
          <Page>
            <ScrollViewBase style={globalSS.flex1}>
              <PageBody>
                {sections
                  .filter(([name]) => !only || name === only)
                  .map(([name, Section]) => (
                    <View key={name} testID={name} style={styles.section}>
                      <Text role="heading" style={styles.title}>
                        {name}
                      </Text>
                      <Section />
                    </View>
                  ))}
              </PageBody>
            </ScrollViewBase>
            <LastingWindowHost />
            <PictureEditorHost />
            <AlertHost />
          </Page>
        </SafeFrame>
      </TouchGuard>
    </SafeAreaProvider>
  );
}

/**
 * Importing the module already loads the sections, but nothing is drawn until this call.
 */
export const startGallery = (): void => registerRootComponent(Gallery);

/**
 * Can stand below Gallery because it is read only when Gallery renders, after the module has
 * loaded.
 */
const styles = StyleSheet.create({
  section: { marginBottom: 40 },
  title: { fontSize: 24, fontWeight: '600', color: globalStyles.colorGray900, marginBottom: 4 },
});
