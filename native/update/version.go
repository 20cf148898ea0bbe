package main

import (
	"strconv"
	"strings"
)

// Compares two semantic versions. An empty one is older than all others.
func isOlder(a, b string) bool {
	if b == "" {
		return false
	}
	coreA, preA, _ := strings.Cut(a, "-")
	coreB, preB, _ := strings.Cut(b, "-")
	if order := compareParts(coreA, coreB); order != 0 {
		return order < 0
	}
	if preA == "" || preB == "" {
		return preA != "" && preB == ""
	}
	return compareParts(preA, preB) < 0
}

func compareParts(a, b string) int {
	partsA, partsB := strings.Split(a, "."), strings.Split(b, ".")
	for i := 0; i < len(partsA) && i < len(partsB); i++ {
		if partsA[i] == partsB[i] {
			continue
		}
		numberA, errA := strconv.Atoi(partsA[i])
		numberB, errB := strconv.Atoi(partsB[i])
		switch {
		case errA == nil && errB == nil:
			return numberA - numberB
		case errA == nil: // numbers come before words
			return -1
		case errB == nil:
			return 1
		}
		return strings.Compare(partsA[i], partsB[i])
	}
	return len(partsA) - len(partsB)
}
