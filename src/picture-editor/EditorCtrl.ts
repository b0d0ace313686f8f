/*
 * Runs the picture editor from opening the file to handing back the edited one. The crop, brush
 * and overlay tools share one `steps` object, which holds the current picture and what can be
 * undone; the photo itself is never changed until `finish` draws both into a new file. `choose`
 * and the stage events keep the active tool and the picked overlay in line with each other.
 */
import { ref, shallowRef } from 'vue'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { drawPicture } from './drawing/drawPicture'
import { openPhoto } from './drawing/photo'
import { saveFile } from './drawing/saveFile'
import type { StageEvents } from './drawing/stage'
import { useSteps } from './model/steps'
import { useBrush } from './tools/brush'
import { useCrop } from './tools/crop'
import { useOverlays } from './tools/overlays'

const MOST_PIXELS = 3264 * 2448

export type Tool = 'crop' | 'orientation' | 'drawing' | 'icon' | 'text' | 'filter'

/** `close` gets the edited file, or nothing when the user hasn't changed the picture. */
export function EditorCtrl(file: File, close: (edited?: File) => void) {
  const photo = shallowRef<HTMLImageElement>()
  const problem = ref<'broken' | 'tooLarge'>()
  const isSaving = ref(false)
  const tool = ref<Tool>()

  // Until the photo is open, the steps work with a size of 1 by 1.
  const steps = useSteps(() => photo.value ?? { width: 1, height: 1 })
  const crop = useCrop(steps)
  const brush = useBrush(steps)
  const overlays = useOverlays(steps)

  async function open() {
    try {
      const opened = await openPhoto(file)
      // The limit is 7,990,272 pixels. It is checked before `decode`, so a picture that is too
      // large shows its problem without waiting for its pixels.
      if (opened.width * opened.height > MOST_PIXELS) return void (problem.value = 'tooLarge')
      await opened.decode()
      photo.value = opened
    } catch {
      problem.value = 'broken'
    }
  }

  function choose(chosen?: Tool) {
    tool.value = chosen
    overlays.pickedId.value = undefined
    if (chosen === 'crop') crop.start()
    else crop.stop()
    if (chosen === 'text') overlays.startText()
  }

  const stageEvents: StageEvents = {
    pickOverlay(id) {
      overlays.pickedId.value = id
      // Sets the tool directly, since `choose` would drop the overlay that has just been picked.
      tool.value = overlays.picked.value?.kind === 'text' ? 'text' : 'icon'
    },
    pressPicture(at) {
      const { width, height } = steps.picture.value
      const isOnPicture = at.x >= 0 && at.x < width && at.y >= 0 && at.y < height
      // With the text tool, a press on the picture starts a text there and one beside it does
      // nothing. With any other tool, a press lets go of the picked overlay.
      if (tool.value !== 'text') overlays.pickedId.value = undefined
      else if (isOnPicture) overlays.startText(at)
    },
    changeOverlay: overlay => steps.act({ kind: 'put', overlay }),
  }

  async function finish() {
    // A chosen crop counts also without "Apply".
    crop.apply()
    // Has to come after the crop, which may be the only change.
    if (!steps.canUndo.value) return close()
    isSaving.value = true
    // Shows the spinner first, because saving a large picture blocks the page.
    await new Promise(resolve => setTimeout(resolve, 50))
    try {
      close(await saveFile(drawPicture(photo.value!, steps.picture.value), file))
    } catch {
      // The phone may not have enough memory.
      void showAlert(langDoc.articleServiceMessage.unknownError)
      // The editor stays open with its steps, so the user can try again.
      isSaving.value = false
    }
  }

  void open()
  return { photo, problem, isSaving, tool, steps, crop, brush, overlays, choose, stageEvents, finish }
}
