import * as MediaLibrary from 'expo-media-library';

/** Keeps a photo in the phone's gallery as well, if the person allows it. It is a favour: the photo itself is safe. */
export async function saveToGallery(address: string): Promise<void> {
  try {
    const { granted } = await MediaLibrary.requestPermissionsAsync(true);
    if (granted) await MediaLibrary.saveToLibraryAsync(address);
  } catch {
    // A full or missing gallery must not cost the photo.
  }
}
