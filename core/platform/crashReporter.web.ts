import type { ComponentType } from 'react'

export function startCrashReporter(): void {}
export const watchCrashes = <Props extends object>(root: ComponentType<Props>): ComponentType<Props> => root
