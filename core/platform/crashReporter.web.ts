import type { ComponentType } from 'react'

export function startCrashReporter(): void {}
export function reportCrash(): void {}
export const watchCrashes = <Props extends object>(root: ComponentType<Props>): ComponentType<Props> => root
