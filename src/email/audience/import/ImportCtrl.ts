/*
 * Takes a CSV file of contacts from choice to result. A file that passes the first checks fills
 * `chosen` and `mapping`; processImport then checks its rows with that mapping, may send the whole
 * file if at least one row is good, and follows the server's job. Nothing sets the step directly:
 * it follows from `checked`, `job` and `chosen`, so the order in which these change decides what
 * is shown.
 */
import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import { langDoc } from '@/session/LangService'
import { user } from '@/session/UserData'
import { fillText } from '@/texts/fillText'
import { labelled } from '@/ui/format/texts'
import { importContacts, importStatus } from '../../ECommunicationData'
import type { ContactJobStatus } from '../../records'
import { acknowledgeJob, useContactJob } from '../useContactJob'
import * as csv from './csv'

export const csvFileSizeLimitInMB = 2

/** The page can react after each so many rows of a check. */
const SLICE = 500

interface CsvFile {
  /**
   * The file rewritten with commas, not the one that the user gave.
   */
  file: File
  headers: string[]
  lines: string[]
  /** The number of contacts; empty lines don't count. */
  total: number
}

/**
 * A bare ".csv" without a fitting type is refused: the name needs a character before the dot.
 */
const isCsv = ({ name, type }: File) => /csv$/i.test(type) || /.\.csv$/i.test(name)

/** Imports contacts from a file. `latest` is the status of the latest import or synchronisation. */
export function ImportCtrl(latest: ContactJobStatus) {
  const texts = langDoc.eCommunication.contact.importModal
  const { follow } = useContactJob()

  const job = shallowRef(latest)
  const chosen = shallowRef<CsvFile>()
  const mapping = ref(csv.mapHeaders([]))
  const problem = ref('')
  /** One text for each row with errors. */
  const faults = shallowRef<string[]>([])
  /** The checked part of the file, from 0 to 1. Undefined once the server has the file. */
  const checked = ref<number>()
  const hasImported = ref(latest.pending)

  /** The rows that the server refused, without those that are in `faults`. */
  const failures = computed(() => {
    // Both lists are made with rowText, so a row is left out only if the server's words are the
    // same as those of the check.
    const listed = new Set(faults.value)
    const lines = job.value.status?.failList.map(({ lineIndex, feedback }) => rowText(lineIndex, feedback)) ?? []
    return lines.filter(line => !listed.has(line))
  })
  const rowText = (line: number, text: string) => labelled(`${texts.row} ${line}`, text)

  const hasResult = computed(() => {
    const { notified, status } = job.value
    return (
      !notified && !!status && [status.successList, status.failList, status.existingList].some(({ length }) => length)
    )
  })
  // A running check or job goes before a result, and a result before a chosen file.
  const step = computed(() => {
    if (checked.value !== undefined || job.value.pending) return 'processing'
    if (hasResult.value) return 'result'
    return chosen.value ? 'mapping' : 'upload'
  })

  function acknowledge() {
    // A new object, since a shallowRef doesn't notice a change inside the old one. The step
    // changes before the server answers.
    job.value = { ...job.value, notified: true }
    return acknowledgeJob()
  }

  async function followJob(known: ContactJobStatus) {
    const { processed } = await follow(known, status => (job.value = status))
    if (!processed) problem.value = langDoc.eCommunication.contact.syncModal.jobFailed
    // Without a result there is nothing for the user to acknowledge, so it's done here.
    if (!hasResult.value) void acknowledge()
  }
  if (latest.pending) void followJob(latest)
  else if (!latest.notified && !hasResult.value) void acknowledge()

  function problemOf(file: File): string {
    if (!isCsv(file)) return texts.csvType
    const isTooLarge = file.size > csvFileSizeLimitInMB * 1024 * 1024
    return isTooLarge ? fillText(texts.invalidCsvSize, { '#num#': csvFileSizeLimitInMB }) : ''
  }

  async function fileUploaded(given: File) {
    problem.value = problemOf(given)
    if (problem.value) return
    const text = await csv.readWithCommas(given)
    if (text === undefined) {
      problem.value = texts.csvType
      return
    }
    const file = new File([text], given.name, { type: given.type })
    const lines = csv.linesOf(text)
    const headers = csv.cellsOf(lines[0]!)
    const total = lines.slice(1).filter(line => /[^\s,"]/.test(line)).length
    if (!total) problem.value = texts.noCsvData
    else if (!csv.hasEmailColumn(headers)) problem.value = `${texts.missingHeader} ${texts.addressColumn}`
    if (problem.value) return
    // Set only after all checks, so a refused file leaves an earlier choice as it was.
    chosen.value = { file, headers, lines, total }
    mapping.value = csv.mapHeaders(headers)
    faults.value = []
  }

  let isClosed = false
  // `true` keeps Vue from warning when there is no active scope.
  onScopeDispose(() => (isClosed = true), true)

  async function checkRows({ lines }: CsvFile) {
    const found = { accepted: 0, hasOwnAddress: false, faults: [] as string[] }
    for (let index = 1; index < lines.length; index++) {
      // True for 1, 501, 1001 and so on. The first pause comes before any row is read, so the step
      // is 'processing' at once.
      if (index % SLICE === 1) {
        checked.value = index / lines.length
        await new Promise(resolve => setTimeout(resolve))
      }
      const row = csv.readRow(lines[index]!, mapping.value)
      if (csv.isBlank(row)) continue
      const rowFaults = csv.faultsOf(row).map(fault => texts[fault])
      if (rowFaults.length) {
        found.faults.push(rowText(index + 1, rowFaults.join(', ')))
        continue
      }
      found.accepted++
      if (row.email === user.settings.profile?.email) found.hasOwnAddress = true
    }
    return found
  }

  async function send({ file }: CsvFile) {
    const columns = Object.entries(mapping.value).map(([column, index]) => [column, String(index)])
    // The status may have changed since `latest` was read; a pending job or an unseen result is
    // shown instead of sending the file.
    const now = await importStatus()
    if (!now) return
    hasImported.value = true
    job.value = now
    // An earlier try may have reached the server, although its answer got lost.
    if (now.pending) return void followJob(now)
    if (hasResult.value) return
    const answer = await importContacts(file, Object.fromEntries(columns))
    if (answer?.success) {
      // Keeps the step at 'processing' after `checked` is cleared, until follow reports a status.
      job.value = { success: true, pending: true, notified: false, processed: false }
      void followJob(now)
    } else if (answer) problem.value = langDoc.eCommunication.contact.syncModal.jobFailed
  }

  async function processImport() {
    problem.value = ''
    const { accepted, hasOwnAddress, faults: found } = await checkRows(chosen.value!)
    if (isClosed) return
    faults.value = found
    if (hasOwnAddress) {
      problem.value = texts.cannotAddSystemEmailToCSV
      chosen.value = undefined
    } else if (accepted) await send(chosen.value!)
    else if (!found.length) problem.value = texts.noCsvData
    // Cleared last: before send has set `job`, the step would fall back to 'mapping'.
    checked.value = undefined
  }

  return {
    step,
    problem,
    job,
    chosen,
    mapping,
    checked,
    faults,
    failures,
    hasImported,
    fileUploaded,
    processImport,
    acknowledge,
  }
}
