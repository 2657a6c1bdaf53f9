/*
 * Shows the camera's picture in a video element and searches it for codes, one still after
 * another. Three effects run side by side: one passes on the codes that the feed sends, one opens
 * the camera and stops it at unmount, and one looks again and again while the component is armed.
 * The last two meet in the video element: the stream is put into it, and each look draws it on a
 * canvas for the decoder. Codes from either source go through `read`, which drops them while
 * unarmed.
 */
import { useEffect, useEffectEvent, useRef } from 'react';

import { browserFeed } from '@/platform/browserFeed';
import type { CameraProblem, CodeCameraProps } from './CodeCamera';

/** Milliseconds between two looks at the picture. */
const PAUSE = 150;
/** Points of the picture's longer side: enough for a bar code, and quickly read. */
const READ_SIZE = 1280;

function problemOf(error: unknown): CameraProblem {
  const name = error instanceof DOMException ? error.name : '';
  return name === 'NotAllowedError' ? 'denied' : 'unavailable';
}

/**
 * Null while the video has no frame to draw, so that the look is passed over. The scale is at most
 * 1: a frame of 1920 by 1080 becomes 1280 by 720, and one of 640 by 480 keeps its size.
 */
function pictureOf(video: HTMLVideoElement, canvas: HTMLCanvasElement): ImageData | null {
  const { videoWidth, videoHeight } = video;
  if (!videoWidth || video.readyState < video.HAVE_CURRENT_DATA) return null;
  const scale = Math.min(1, READ_SIZE / Math.max(videoWidth, videoHeight));
  canvas.width = videoWidth * scale;
  canvas.height = videoHeight * scale;
  const context = canvas.getContext('2d', { willReadFrequently: true })!;
  context.drawImage(video, 0, 0, canvas.width, canvas.height);
  return context.getImageData(0, 0, canvas.width, canvas.height);
}

/** Browsers read codes on few systems, so the app brings its decoder along. Codes may come from the feed as well. */
export function CodeCamera({ isArmed, onRead, onProblem }: CodeCameraProps) {
  const video = useRef<HTMLVideoElement>(null);
  const read = useEffectEvent((data: string) => {
    if (isArmed) onRead({ data });
  });
  const fail = useEffectEvent((error: unknown) => onProblem(problemOf(error)));

  useEffect(() => {
    const subscription = browserFeed.addListener('code', (code) => read(code));
    return () => subscription.remove();
  }, []);

  useEffect(() => {
    let stream: MediaStream | null = null;
    let isOpen = true;
    const stop = () => stream?.getTracks().forEach((track) => track.stop());
    async function start() {
      // Only pages that are served safely have it.
      if (!navigator.mediaDevices) throw new Error('This page may not use a camera.');
      const size = { width: { ideal: 1280 }, height: { ideal: 720 } };
      stream = await navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment', ...size } });
      // The user may answer after the unmount. The cleanup had no stream to stop then, so it is
      // stopped here.
      if (!isOpen || !video.current) return stop();
      video.current.srcObject = stream;
      await video.current.play();
    }
    start().catch((error: unknown) => {
      stop();
      if (isOpen) fail(error);
    });
    return () => {
      isOpen = false;
      stop();
    };
  }, []);

  useEffect(() => {
    if (!isArmed) return undefined;
    let timer: ReturnType<typeof setTimeout> | undefined;
    let isOpen = true;
    const canvas = document.createElement('canvas');
    async function look() {
      const picture = video.current && pictureOf(video.current, canvas);
      if (picture) {
        const { readCodes } = await import('./readCodes');
        const [code] = await readCodes(picture);
        if (isOpen && code !== undefined) read(code);
      }
      // The next look is timed when this one has ended, so two never overlap, however long the
      // decoding takes.
      if (isOpen) timer = setTimeout(() => void look().catch(fail), PAUSE);
    }
    void look().catch(fail);
    return () => {
      isOpen = false;
      clearTimeout(timer);
    };
  }, [isArmed]);

  return (
    <video
      ref={video}
      muted
      playsInline
      aria-hidden
      style={{ position: 'absolute', inset: 0, width: '100%', height: '100%', objectFit: 'cover' }}
    />
  );
}
