/*
 * Browses folders and files in a stack of its own, where each folder is another instance of the
 * same screen. Pressing a folder pushes its ID and name as params; the new screen reads the rows
 * under that ID and takes the name as its title. Pressing a file hands its ID to the document
 * opener instead, whose overlay the screen renders.
 */
import { Text } from 'react-native';

import { IconSizes, Images } from '@/app/constants/images';
import { DocumentsRoute, type TabRoute, type ToolsRoute } from '@/app/constants/routes';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useRead } from '@/app/kit/hooks/useRead';
import { Page } from '@/app/kit/layouts/boxes';
import { ReadState } from '@/app/kit/lists/ReadState';
import { createStack } from '@/app/kit/navigation/createStack';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { stackOptions } from '@/app/kit/navigation/stackOptions';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { translator } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { getDocumentsList } from '@/KorvaneLib/Database/tables/files/documentQueries';
import { TileGrid } from './TileGrid';
import { useDocumentOpening } from '@/app/widgets/attachments/useDocumentOpening';

declare global {
  interface RouteParams {
    [TabRoute.DOCUMENTS]: undefined;
    [ToolsRoute.DOCUMENTS_NAVIGATOR]: undefined;
    /** A folder; without one, the top level. */
    [DocumentsRoute.DOCUMENTS]:
      { fileCategoryID: string | null; fileCategoryName: string | null } | undefined;
  }
}

const Tile = ({
  name,
  isFolder,
  onPress,
}: {
  name: string | null;
  /**
   * Decides the icon and its colour only; the caller chooses what a press does.
   */
  isFolder: boolean;
  onPress: () => void;
}) => (
  <Pressable onPress={preventDoubleTap(onPress)} style={[globalSS.w100, globalSS.ai_center, globalSS.pv8]}>
    <Icon
      name={isFolder ? Images.FOLDER_OUTLINE : Images.FILE_DOCUMENT_OUTLINE}
      color={isFolder ? globalStyles.colorAction : globalStyles.colorBlack}
      size={IconSizes.XLARGE}
    />
    <Text numberOfLines={2} style={globalSS.text_center}>
      {name}
    </Text>
  </Pressable>
);

function DocumentsScreen({ navigation, route }: ScreenProps<typeof DocumentsRoute.DOCUMENTS>) {
  // Undefined on the stack's first screen, which starts without params.
  const folderID = route.params?.fileCategoryID;
  // Reads again when the folder changes or when useChanges gives a new value for the two tables.
  // That hook runs on every render even though it stands in the dependency list, so the order of
  // hooks stays fixed.
  const level = useRead(() => getDocumentsList(folderID), [folderID, useChanges('FileCategories', 'File')]);
  // The overlay has to stay in the page below, or what it holds could not be seen after a file is
  // opened.
  const [open, overlay] = useDocumentOpening();
  return (
    <Page>
      <TileGrid
        data={level.value}
        leastWidth={100}
        keyExtractor={(row) => ('fileID' in row ? row.fileID : row.fileCategoryID)!}
        renderTile={(row) => (
          <Tile
            name={row.name}
            isFolder={!('fileID' in row)}
            onPress={() =>
              'fileID' in row
                ? open(row.fileID!)
                : navigation.push(DocumentsRoute.DOCUMENTS, {
                    fileCategoryID: row.fileCategoryID,
                    fileCategoryName: row.name,
                  })
            }
          />
        )}
        ListFooterComponent={<ReadState {...level} isEmpty={level.value?.length === 0} />}
      />
      {overlay}
    </Page>
  );
}

/**
 * Separate from the stack that mounts this navigator. Going back from a folder returns to the
 * screen it was pushed from, which stays in the history beneath it.
 */
const { Navigator, Screen } = createStack();

/** The company's documents, folder by folder. */
export const DocumentsNavigator = () => (
  <Navigator screenOptions={stackOptions}>
    <Screen
      name={DocumentsRoute.DOCUMENTS}
      component={DocumentsScreen}
      options={({ route }) => ({
        title: route.params?.fileCategoryName || translator('scenes.tools.toolsscreen.documentsbutton'),
      })}
    />
  </Navigator>
);
