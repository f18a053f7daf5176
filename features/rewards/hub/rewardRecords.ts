/*
 * Turns the server's untyped answer about rewards into records with fixed types. readOverview
 * takes the answer apart and hands each row to the reader for its kind, which converts field by
 * field. Rules and screens can then rely on text, numbers and booleans without checking them
 * again.
 */
import { asRecord, readList, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'

export interface RewardTask {
  id: string
  name: string
  description: string
  reward: number
  /** A coin, or points. */
  rewardUnit: string
  progress: number
  target: number
  completed: boolean
  claimed: boolean
  claimedAt: string
  /** Decides where the task leads if `taskKey` doesn't. No icon is drawn from it. */
  icon: string
  taskKey: string
}

export interface RewardBadge {
  id: string
  name: string
  description: string
  /** An emoji. */
  icon: string
  unlocked: boolean
  progress: number
  target: number
  category: string
}

export interface RewardHistoryItem {
  id: string
  type: string
  amount: number
  unit: string
  date: string
  status: string
}

export interface RewardsOverview {
  tasks: RewardTask[]
  badges: RewardBadge[]
  history: RewardHistoryItem[]
  /** Days of this week, from Monday, which is 0. */
  checkedDays: number[]
  totalPoints: number
}

/**
 * The unit falls back to USDT only when it is null or undefined; an empty text is no reason for
 * the fallback. The flags go by truthiness, so 1 counts as true, and 0 or an empty text as false.
 */
const readTask = (row: ServerRecord): RewardTask => ({
  id: readText(row.id),
  name: readText(row.name),
  description: readText(row.description),
  reward: readNumber(row.reward),
  rewardUnit: readText(row.rewardUnit ?? 'USDT'),
  progress: readNumber(row.progress),
  target: readNumber(row.target),
  completed: Boolean(row.completed),
  claimed: Boolean(row.claimed),
  claimedAt: readText(row.claimedAt),
  icon: readText(row.icon),
  taskKey: readText(row.taskKey),
})

/**
 * A badge without a category gets 'other', which is also the group where unknown categories end
 * up.
 */
const readBadge = (row: ServerRecord): RewardBadge => ({
  id: readText(row.id),
  name: readText(row.name),
  description: readText(row.description),
  icon: readText(row.icon),
  unlocked: Boolean(row.unlocked),
  progress: readNumber(row.progress),
  target: readNumber(row.target),
  category: readText(row.category ?? 'other'),
})

const readHistoryItem = (row: ServerRecord): RewardHistoryItem => ({
  id: readText(row.id),
  type: readText(row.type),
  amount: readNumber(row.amount),
  unit: readText(row.unit),
  date: readText(row.date),
  status: readText(row.status),
})

/**
 * Anything but a list gives no days. Numbers outside the week are dropped: [1, 7, -1, '3'] becomes
 * [1, 3].
 */
const readDays = (days: unknown) =>
  (Array.isArray(days) ? days : []).map(readNumber).filter((day) => day >= 0 && day <= 6)

export function readOverview(answer: unknown): RewardsOverview {
  const { tasks, badges, history, checkedDays, totalPoints } = asRecord(answer)
  return {
    tasks: readList(tasks).map(readTask),
    badges: readList(badges).map(readBadge),
    history: readList(history).map(readHistoryItem),
    checkedDays: readDays(checkedDays),
    totalPoints: readNumber(totalPoints),
  }
}
