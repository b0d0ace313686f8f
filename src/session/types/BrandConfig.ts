/** Hex digits, with or without "#"; a record keeps to one of the two forms. */
export type BrandColour = string

/** Names, icon and colours under which the product is delivered. */
export interface BrandConfig {
  brandName?: string
  appName?: string
  appTitle: string
  appTitleFormatted: string
  appIcon: string
  videoTutorial?: string
  btnBgColor: BrandColour
  btnTxtColor: BrandColour
  tabs: BrandColour
  composeBtn: BrandColour
  txtColor: BrandColour
  iconColor: BrandColour
  topMenuIcon: BrandColour
  sideMenuIcon: BrandColour
  loadingBg: BrandColour
  headerBarColor: BrandColour
  headerBarBorderColor: BrandColour
  iconTxt?: BrandColour
  extBrowserBarColor?: BrandColour
  chartColors?: BrandColour[] | BrandColour
}

/** The colours of one data set of a chart, under the names that the chart component reads. */
export interface ChartColorSet {
  borderColor: string
  backgroundColor: string
  pointBackgroundColor: string
  pointBorderColor: string
  pointHoverBackgroundColor: string
  pointHoverBorderColor: string
}
