import { ref, shallowRef } from 'vue'
import { drawGround, openSource } from './drawing/ground'
import { saveFile } from './drawing/saveFile'
import { useSteps } from './model/steps'

/** The largest picture that may be edited, in pixels. */
const MOST_PIXELS = 3264 * 2448

/** What somebody does to a picture, from opening its file to the file that comes of it. */
export function EditorCtrl(file: File) {
  const source = shallowRef<HTMLImageElement>()
  const problem = ref<'broken' | 'tooLarge'>()
  const isSaving = ref(false)
  const steps = useSteps(() => source.value ?? { width: 1, height: 1 })

  async function open() {
    try {
      const opened = await openSource(file)
      if (opened.width * opened.height > MOST_PIXELS) problem.value = 'tooLarge'
      else source.value = opened
    } catch {
      problem.value = 'broken'
    }
  }

  /** Answers the edited file, or undefined when the picture is as it was. */
  async function save(): Promise<File | undefined> {
    if (!source.value || !steps.canUndo.value) return undefined
    isSaving.value = true
    return saveFile(drawGround(source.value, steps.picture.value, 1), file)
  }

  void open()
  return { source, problem, isSaving, ...steps, save }
}
