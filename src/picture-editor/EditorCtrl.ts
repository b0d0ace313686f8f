import { ref, shallowRef } from 'vue'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { drawWhole } from './drawing/drawWhole'
import { openSource } from './drawing/ground'
import { saveFile } from './drawing/saveFile'
import type { Hands } from './drawing/stage'
import { useSteps } from './model/steps'
import { useBrush } from './tools/brush'
import { useCrop } from './tools/crop'
import { useThings } from './tools/things'

/** The largest picture that may be edited, in pixels. */
const MOST_PIXELS = 3264 * 2448

export type Tool = 'crop' | 'orientation' | 'drawing' | 'icon' | 'text' | 'filter'

/** What somebody does to a picture, from opening its file to the file that comes of it. */
export function EditorCtrl(file: File, handOver: (edited?: File) => void) {
  const source = shallowRef<HTMLImageElement>()
  const problem = ref<'broken' | 'tooLarge'>()
  const isSaving = ref(false)
  const tool = ref<Tool>()

  const steps = useSteps(() => source.value ?? { width: 1, height: 1 })
  const crop = useCrop(steps)
  const brush = useBrush(steps)
  const things = useThings(steps)

  async function open() {
    try {
      const opened = await openSource(file)
      if (opened.width * opened.height > MOST_PIXELS) return void (problem.value = 'tooLarge')
      await opened.decode()
      source.value = opened
    } catch {
      problem.value = 'broken'
    }
  }

  function choose(chosen?: Tool) {
    tool.value = chosen
    things.pickedId.value = undefined
    if (chosen === 'crop') crop.start()
    else crop.stop()
    if (chosen === 'text') things.beginWords()
  }

  const hands: Hands = {
    pick(id) {
      things.pickedId.value = id
      tool.value = things.picked.value?.kind === 'words' ? 'text' : 'icon'
    },
    press(at) {
      const { width, height } = steps.picture.value
      const isOnPicture = at.x >= 0 && at.x < width && at.y >= 0 && at.y < height
      if (tool.value !== 'text') things.pickedId.value = undefined
      else if (isOnPicture) things.beginWords(at)
    },
    put: thing => steps.act({ kind: 'put', thing }),
  }

  /** Hands over the edited file, or nothing when the picture is as it was. The part chosen last counts as applied. */
  async function finish() {
    crop.apply()
    if (!steps.canUndo.value) return handOver()
    isSaving.value = true
    // A large picture keeps the page busy: first it says so.
    await new Promise(resolve => setTimeout(resolve, 50))
    try {
      handOver(await saveFile(drawWhole(source.value!, steps.picture.value), file))
    } catch {
      // A phone may lack the memory for it just now.
      void showAlert(langDoc.articleServiceMessage.unknownError)
      isSaving.value = false
    }
  }

  void open()
  return { source, problem, isSaving, tool, steps, crop, brush, things, choose, hands, finish }
}
