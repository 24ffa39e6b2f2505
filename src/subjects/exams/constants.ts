// The kinds of test, as `IsTest` tells them
export const FORMAL = 0
export const SIMULATION = 1

export const QUESTION_TITLE = '基沃先锋提示'
