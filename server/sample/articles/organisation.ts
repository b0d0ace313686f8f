/*
 * Holds the English texts for the organisation's own streams. Each topic is plain data:
 * writeLibrary counts positions up from zero, and write turns a position into a title, first from
 * the headlines and then from pairs of a subject and a pattern. Summaries, comments and sites are
 * read round and round by the same position, so the order and length of these lists decide which
 * article gets which. detailsByTitle finds some of the headlines by their exact words, so a new
 * wording here has to be repeated there.
 */
import type { Topic } from './topic'

/**
 * As the list has one entry, every article of a topic that uses it gets this site, both as Domain
 * and after /read/ in its link. specialArticles writes the same name out by itself, so the two
 * have to change together.
 */
const sites = ['northlight.example']

/**
 * Eight headlines and 7 * 6 pairs make 50 articles. Position 8 is pair 0, 'Meet the team in Lyon';
 * position 15 is pair 7, so subject 0 and pattern 1: 'A morning with our advisers in Lyon'. Keep
 * the numbers of subjects and patterns free of a common divisor: with 6 and 6, the same six titles
 * would come six times each. The slug of the first headline also stands in specialArticles, as the
 * seminar's link.
 */
export const companyNews: Topic = {
  headlines: [
    ['We are opening our new office in Lyon this spring', 'company, Lyon'],
    ['Meet the team behind our sustainability report', 'company, sustainability'],
    ['Our clients rated us: here is every answer, the bad ones too', 'client trust'],
    ['Northlight turns thirty, and the first client is still with us', 'company, history'],
    ['Why we publish our fees on the front page', 'fees, client trust'],
    ['Two hundred trees later: how our planting day went', 'sustainability'],
    ['Amara Diallo becomes head of advice', 'people'],
    ['What we changed after your feedback', 'service'],
  ],
  subjects: [
    ['Lyon', 'Lyon, people'],
    ['Montréal', 'Montréal, people'],
    ['Leeds', 'Leeds, people'],
    ['Porto', 'Porto, people'],
    ['Ghent', 'Ghent, people'],
    ['Malmö', 'Malmö, people'],
    ['Québec', 'Québec, people'],
  ],
  patterns: [
    'Meet the team in {}',
    'A morning with our advisers in {}',
    '{}: what clients asked us this month',
    'Open day in {}: see who came',
    'Talking pensions over breakfast in {}',
    'New faces in {}',
  ],
  summaries: [
    'News from Northlight Advisory, for clients, friends and everybody who is curious how we work.',
    'A few photographs, a few figures, and a thank-you to everybody who made it possible.',
  ],
  text: [
    'Northlight Advisory helps families and small companies with decisions that last. We are two hundred people in seven cities, and we answer our own phones.',
    'If you would like to see how we work, come by: every office has an open morning once a month, with coffee and without a sales pitch.',
  ],
  sites,
  drawings: ['skyline', 'landscape', 'table', 'bridge', 'leaves', 'balloons', 'cup', 'houses'],
}

/**
 * Two headlines and 7 * 5 pairs make 37 articles. Position 9 is pair 7, so subject 0 and pattern
 * 2: 'What we hope to find in an analyst'. The subjects bring their own 'a' or 'an', because a
 * pattern can't know which one fits.
 */
export const careers: Topic = {
  headlines: [
    ['Why I came back to Northlight after two years away', 'careers, people'],
    ['Our trainee programme is open', 'careers, training'],
  ],
  subjects: [
    ['an analyst', 'careers, research'],
    ['a financial planner', 'careers, advice'],
    ['a client assistant', 'careers, service'],
    ['a compliance officer', 'careers, compliance'],
    ['a product designer', 'careers, design'],
    ['an office manager', 'careers, teams'],
    ['a data engineer', 'careers, technology'],
  ],
  patterns: [
    'A day in the life of {}',
    'We are looking for {}',
    'What we hope to find in {}',
    'Five things I learnt in my first year as {}',
    'Thinking of becoming {}? Read this first',
  ],
  summaries: ['People before CVs: what the work is like, whom you would meet, and how to apply in ten minutes.'],
  text: [
    'You will have a mentor from the first week, a budget for learning, and colleagues who ask before they assume.',
    'Send us three sentences about yourself. We answer everybody within five working days.',
  ],
  sites,
  drawings: ['books', 'signpost', 'table', 'cup', 'skyline', 'tiles'],
}

/**
 * One headline and 7 * 5 pairs make 36 articles. The subjects start in lower case to fit inside a
 * sentence, and fill raises the first letter where a pattern begins with the subject: position 1
 * becomes 'The new pension code: what changes this year'.
 */
export const policy: Topic = {
  headlines: [['How to read a consultation paper in twenty minutes', 'regulation']],
  subjects: [
    ['the new pension code', 'regulation, pensions'],
    ['client money', 'regulation'],
    ['fee disclosure', 'regulation, fees'],
    ['electronic identification', 'regulation, technology'],
    ['cross-border advice', 'regulation'],
    ['the inheritance reform', 'regulation, estate planning'],
    ['product governance', 'regulation'],
  ],
  patterns: [
    '{}: what changes this year',
    'Briefing: {} in two pages',
    'Our answer to the consultation on {}',
    '{}: questions from our offices',
    'What auditors ask about {}',
  ],
  summaries: ['For reading inside the firm: what is decided, what is still open, and what to tell clients meanwhile.'],
  text: [
    'This briefing sums up the public documents and our own reading of them. Where the text leaves room, we say so.',
    'Questions go to the policy desk, which collects them and answers on Fridays.',
  ],
  sites: ['policy.northlight.example'],
  drawings: ['papers', 'books', 'bridge', 'paths', 'tiles'],
}

/**
 * Without subjects and patterns there are no pairs: at position 5, pair is 0, which is not below 0
 * * 0, and write returns nothing. The shelf's recent is 5 as well, which puts the headlines 672 /
 * 5 = 134.4 hours apart. A sixth headline would be dated 28 days back unless recent grows with the
 * list.
 */
export const requiredReading: Topic = {
  headlines: [
    ['The code of conduct, in plain words', 'compliance'],
    ['How to recognise a false e-mail in ten seconds', 'security'],
    ['Client data: the short version', 'compliance, data protection'],
    ['What you may say about returns, and what you may not', 'compliance, communication'],
    ['Conflicts of interest: four everyday examples', 'compliance'],
  ],
  summaries: ['Everybody at Northlight reads this once a year. It takes less time than a cup of coffee.'],
  text: ['If anything here surprises you, ask. A question today is better than an explanation next year.'],
  sites,
  drawings: ['papers', 'umbrella', 'books', 'clock', 'tiles'],
}

/**
 * The two comments take turns: even positions get the first, odd positions the second. Twelve
 * headlines meet a recent of 12 on the shelf, so all of them fall within the last four weeks.
 */
export const campaign: Topic = {
  headlines: [
    ['Spring-clean your finances in one afternoon', 'planning, saving'],
    ['Three accounts that you can probably close', 'saving'],
    ['Check the names on your policies', 'insurance, family'],
    ['The drawer test: could somebody else find your papers?', 'estate planning'],
    ['One standing order that changes the year', 'saving'],
    ['What to throw away, and what to keep for ten years', 'planning'],
    ['A password list that your family can open', 'security, family'],
    ['Ask for a better rate: a letter that you can copy', 'saving, mortgages'],
    ['Old pensions: how to find the ones you forgot', 'pensions'],
    ['Ten minutes for your emergency fund', 'saving'],
    ['The subscriptions you no longer use', 'saving'],
    ['End of spring: look how far you have come', 'planning'],
  ],
  summaries: ['One small task, done before the coffee is cold. Part of our spring series.'],
  comments: [
    'Ten minutes, one coffee, done. Who is joining? #springclean',
    'This one took me less time than finding the right pen. #springclean',
  ],
  text: ['Set a timer, do this one thing, and stop. Next week there will be another.'],
  sites,
  drawings: ['leaves', 'coins', 'papers', 'houses', 'landscape', 'umbrella', 'circles'],
}

/**
 * The single comment goes with all twelve questions, since n % 1 is 0. A question added at the end
 * needs a higher recent on the shelf to be dated within the four weeks.
 */
export const weeklyPlanner: Topic = {
  headlines: [
    ['Monday question: what would you do with an extra hundred a month?', 'saving'],
    ['Monday question: who would you call first if your income stopped?', 'protection'],
    ['Monday question: which bill surprised you last year?', 'planning'],
    ['Monday question: what did your parents teach you about money?', 'family'],
    ['Monday question: when did you last open your pension statement?', 'pensions'],
    ['Monday question: what is the best thing that you ever bought?', 'behaviour'],
    ['Monday question: what would you like to stop paying for?', 'saving'],
    ['Monday question: who knows where your papers are?', 'estate planning'],
    ['Monday question: what does “rich” mean at your kitchen table?', 'behaviour'],
    ['Monday question: what would you do on a free Wednesday?', 'retirement'],
    ['Monday question: which promise to yourself costs the least?', 'planning'],
    ['Monday question: what will you thank yourself for in ten years?', 'planning'],
  ],
  summaries: ['A question to begin the week, and to begin a conversation.'],
  comments: ['I know my answer. What is yours?'],
  text: [
    'There is no right answer. But the first one that comes to mind usually tells where a good plan should start.',
  ],
  sites,
  drawings: ['coins', 'umbrella', 'papers', 'table', 'clock', 'boat', 'cup'],
}

/**
 * The order matters. In a stream marked isSequential, sequentialOrder is the position plus one, so
 * the number in a headline has to agree with its place in this list. The dates keep the same
 * order, newest first: Step 1 is 2 hours old and Step 10 is 2 + 9 * 67.2 = 606.8. A step put in
 * between moves the number and date of all that follow.
 */
export const tenSteps: Topic = {
  headlines: [
    ['Step 1: Describe a good ordinary week', 'retirement'],
    ['Step 2: Add up what that week costs', 'retirement, planning'],
    ['Step 3: Find every pension you ever paid into', 'pensions'],
    ['Step 4: Decide what to do about the house', 'property'],
    ['Step 5: Talk with the people it concerns', 'family, couples'],
    ['Step 6: Choose the order in which you spend', 'income, tax'],
    ['Step 7: Keep two years out of the market', 'saving, investing'],
    ['Step 8: Write down who decides when you can’t', 'estate planning'],
    ['Step 9: Try it for a month', 'retirement, work'],
    ['Step 10: Set the date, and a date to look again', 'retirement'],
  ],
  summaries: ['One step a week towards a retirement that feels like yours.'],
  comments: ['One step a week. This is the next one.'],
  text: ['Take this step before you read the next one. Each builds on what you have written down so far.'],
  sites,
  drawings: ['signpost', 'coins', 'books', 'houses', 'table', 'paths', 'umbrella', 'papers', 'boat', 'clock'],
}

/**
 * The six headlines lie 672 / 6 = 112 hours apart. There is no list of comments, so these articles
 * carry none. specialArticles adds one more article to this stream, aged 33 hours, which places it
 * between the first two.
 */
export const wellbeing: Topic = {
  headlines: [
    ['Join the lunchtime run: slow is fine', 'sport'],
    ['Five stretches for people who sit all day', 'health'],
    ['How our football team lost nine matches and had a wonderful year', 'sport, teams'],
    ['Sleep is a meeting with yourself', 'health'],
    ['The stairs challenge: week two', 'sport, health'],
    ['A soup for Fridays', 'health'],
  ],
  summaries: ['From colleagues for colleagues.'],
  text: ['No prizes, no rankings. Come when you like, and bring somebody.'],
  sites,
  drawings: ['landscape', 'leaves', 'balloons', 'clock', 'cup', 'circles'],
}
