/** The hints of a screen: whether their dots show, and which one is open. */
export interface Hints {
  hotspotsShow: boolean
  hotspotsOpen: boolean[]
  /** Remembers that the person wants no more of them. */
  hideHotspots?(): unknown
}
