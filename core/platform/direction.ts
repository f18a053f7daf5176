import { Fragment } from 'react'

/** Around the whole app. A phone needs nothing to lay it out from the right, once `I18nManager` was told to. */
export const ReadingDirection = Fragment
