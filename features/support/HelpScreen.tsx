/*
 * Draws the help page: a search field, shortcuts into the questions, the questions themselves and
 * the ways to reach support. The search text, the chosen category and the unfolded question are
 * state of the screen, and each render filters the translated questions by them. A shortcut clears
 * the search, switches the category and scrolls down, using the position that the question section
 * reports at layout. The row and question components below hold no state; they draw what they are
 * given and pass presses back up.
 */
import { router, Stack } from 'expo-router'
import { useRef, useState, type ComponentRef, type ReactNode } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { entryOf } from '#/core/answers/readAnswer'
import { SUPPORT_EMAIL } from '#/core/api/config'
import {
  IconBell,
  IconChat,
  IconCheckCircle,
  IconConvert,
  IconInfo,
  IconShield,
  IconTrade,
  type IconProps,
} from '#/core/icons/icons'
import { Chips } from '#/core/inputs/Chips'
import { SearchInput } from '#/core/inputs/SearchInput'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { FoldOut } from '#/core/ui/FoldOut'
import { Card, Disc } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { Screen } from '#/core/ui/Screen'
import { Body, Label, Title } from '#/core/ui/text'
import {
  filterMobileFaqs,
  HELP_FAQ_CATEGORY_IDS,
  MOBILE_HELP_QUICK_LINKS,
  readFaqs,
  type HelpCategory,
} from './faqs'
import { writeToSupport } from './writeToSupport'

/**
 * Keyed by the ids in MOBILE_HELP_QUICK_LINKS. A link whose id has no entry here still shows, with
 * IconInfo, so a missing icon raises no type error and is easy to overlook.
 */
const quickLinkIcons: Record<string, (props: IconProps) => ReactNode> = {
  gettingStarted: IconInfo,
  tradingBasics: IconTrade,
  securityTips: IconShield,
  feeSchedule: IconConvert,
}

export function HelpScreen() {
  const { t } = useTranslation()
  const [search, setSearch] = useState('')
  // A search ignores the category but doesn't reset it. The chips are hidden while something is
  // typed, and come back with the earlier choice once the field is cleared.
  const [category, setCategory] = useState<HelpCategory>('account')
  // The question's text serves as its identity, here and as the React key, so the texts in one
  // list must differ. Undefined means that all are folded.
  const [open, setOpen] = useState<string>()
  const page = useRef<ComponentRef<typeof ScrollView>>(null)
  // Top of the question section within the scrolled content, 0 until the first layout. It is a ref
  // because only a press reads it, so a new layout needn't cause a render.
  const questionsTop = useRef(0)
  // With an empty search and the category 'fees', only the questions of 'fees' stay. Once a word
  // is typed, the questions and answers of all categories are looked through instead.
  const faqs = filterMobileFaqs(readFaqs(t), search, category)

  const choose = (next: HelpCategory) => {
    setCategory(next)
    // Without this the old question would stay remembered, and be unfolded again on return to its
    // category.
    setOpen(undefined)
  }
  // The search has to be cleared as well: while it holds text the category has no effect, and the
  // shortcut would leave the list as it was.
  const follow = (next: HelpCategory) => {
    setSearch('')
    choose(next)
    // At 0 the section hasn't been laid out yet, and scrolling there would jump to the top of the
    // page instead of to the questions.
    if (questionsTop.current > 0) page.current?.scrollTo({ y: questionsTop.current, animated: true })
  }

  return (
    <Screen edges={['bottom']}>
      <Stack.Screen options={{ title: t('account.help.title') }} />
      <ScrollView ref={page} contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
        <Body style={styles.intro}>{t('help.heroDesc')}</Body>
        <SearchInput
          value={search}
          onChangeText={setSearch}
          placeholder={t('account.help.searchPlaceholder')}
        />
        <Title style={styles.heading}>{t('help.quickLinks')}</Title>
        {MOBILE_HELP_QUICK_LINKS.map((link) => (
          <Entry
            key={link.id}
            Icon={entryOf(quickLinkIcons, link.id) ?? IconInfo}
            title={t(link.titleKey, link.titleFallback)}
            text={t(link.descKey, link.descFallback)}
            onPress={() => follow(link.faqCategory)}
          />
        ))}
        <View
          style={styles.section}
          onLayout={({ nativeEvent }) => void (questionsTop.current = nativeEvent.layout.y)}
        >
          <Title style={styles.heading}>{t('account.help.faqTitle')}</Title>
          {search.trim() === '' && (
            <Chips
              options={HELP_FAQ_CATEGORY_IDS.map((id) => ({
                value: id,
                label: t(`account.help.categories.${id}`, id),
              }))}
              value={category}
              onChange={choose}
            />
          )}
          {faqs.length === 0 && (
            <Card>
              <Body style={styles.intro}>{t('account.help.noResultsHint')}</Body>
            </Card>
          )}
          {faqs.map(({ question, answer }) => (
            <Question
              key={question}
              question={question}
              answer={answer}
              open={open === question}
              onPress={() => setOpen(open === question ? undefined : question)}
            />
          ))}
        </View>
        <Title style={styles.heading}>{t('help.contactTitle')}</Title>
        <Entry
          Icon={IconChat}
          title={t('account.help.submitTicket')}
          text={t('account.help.submitTicketDesc')}
          onPress={() => router.push('/support')}
        />
        <Entry
          Icon={IconInfo}
          title={t('social.partnership.tiers.bronzeBenefit4')}
          text={SUPPORT_EMAIL}
          onPress={() => void writeToSupport()}
        />
        <Entry
          Icon={IconCheckCircle}
          title={t('help.giveFeedback')}
          text={t('help.giveFeedbackDesc')}
          onPress={() => router.push('/feedback')}
        />
        <Entry
          Icon={IconBell}
          title={t('misc.announcements.title')}
          text={t('help.announcementsDesc')}
          onPress={() => router.push('/announcements')}
        />
      </ScrollView>
    </Screen>
  )
}

interface EntryProps {
  /**
   * The component itself, not a finished element, so that the row sets size and colour and the
   * icons look alike.
   */
  Icon: (props: IconProps) => ReactNode
  title: string
  text: string
  onPress: () => void
}

/**
 * Serves both the shortcuts and the contact rows. The whole card takes the press, and the caller
 * decides whether it scrolls, opens a route or writes to support.
 */
function Entry({ Icon, title, text, onPress }: EntryProps) {
  return (
    <PressableRow role="link" onPress={onPress}>
      <Card style={styles.entry}>
        <Disc size={40} style={styles.icon}>
          <Icon size={20} color={colors.green} />
        </Disc>
        <View style={styles.grows}>
          <Body style={styles.strong}>{title}</Body>
          <Label>{text}</Label>
        </View>
      </Card>
    </PressableRow>
  )
}

interface QuestionProps {
  question: string
  answer: string
  open: boolean
  onPress: () => void
}

/**
 * Whether it is unfolded is decided by the screen alone. That is how opening one question folds
 * the one before it: a press only reports back, and the screen then stores another text.
 */
const Question = ({ question, answer, open, onPress }: QuestionProps) => (
  <Card style={styles.question}>
    <FoldOut title={question} open={open} openColor={colors.green} onToggle={onPress}>
      <Body style={styles.answer}>{answer}</Body>
    </FoldOut>
  </Card>
)

const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.md },
  intro: { color: colors.textSecondary, lineHeight: 20 },
  heading: { paddingTop: spacing.sm },
  section: { gap: spacing.md },
  entry: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, padding: spacing.md },
  icon: { borderRadius: radius.lg },
  grows: { flex: 1, gap: 2 },
  strong: { fontFamily: type.displayMedium, fontSize: 14, lineHeight: 20 },
  question: { paddingVertical: spacing.xs },
  answer: { paddingBottom: spacing.md, color: colors.textSecondary, lineHeight: 21 },
})
