# Prints goals.txt, the last file, with the ratios from the result files before it. Of the repetitions of a
# measurement the fastest counts. Goals of programs that didn't run are left out.

BEGIN {
    FS = " *[|] *"
    nanoseconds["ns"] = 1; nanoseconds["us"] = 1e3; nanoseconds["ms"] = 1e6
    time["1 ms"] = 1e6
    printf "%-66s %9s %7s\n", "name", "ratio", "goal"
}

function value() {
    sub(/^[^:]*: "?/, ""); sub(/"?,?$/, "")
    return $0
}

function keep(key, result) {
    if (counts && (!(key in time) || result < time[key])) time[key] = result
}

FILENAME ~ /json$/ {
    program = FILENAME; gsub(/^.*\/|\.json$/, "", program); hasRun[program]
    if (/"run_name"/) { name = program " " value(); sub(/\/(iterations:|real_time).*/, "", name) }
    else if (/"run_type"/) counts = value() == "iteration"
    else if (/"error_occurred": true/) counts = 0
    else if (/"real_time"/) number = value()
    else if (/"time_unit"/) { unit = nanoseconds[value()]; keep(name, number * unit) }
    else if (/"beside"/) keep(name " beside", value() * unit)
    else if (/"memory"/) keep(name " memory", value())
    else if (/"memory beside"/) keep(name " memory beside", value())
    next
}

/^[^#]/ && $2 in hasRun {
    measured = time[$2 " " $3]
    beside = $4 == "1 ms" ? time[$4] : time[$2 " " $4]
    if (measured && beside) {
        printf "%-66s %9.3g %7s%s\n", $1, measured / beside, $5, (measured / beside > $5 ? "  missed" : "")
    } else {
        printf "%-66s %9s %7s\n", $1, "no result", $5
        failed = 1
    }
}

END { exit failed }
