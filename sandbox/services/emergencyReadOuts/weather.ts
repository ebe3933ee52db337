/*
 * Serves invented weather: the present state, a forecast, and loops of pictures drawn as SVG. A
 * client first asks for a list of numbered pictures and then for each by its id, which is also its
 * place in the loop. Radar and cloud lists get one picture per half hour of the span asked for,
 * the other lists as many as requested, and none more than 48. The present weather turns to heavy
 * rain while a warning is running.
 */
import dayjs from 'dayjs'
import type { ActualWeather, Forecast } from '../../../src/net/emergencyService'
import { chance } from '../../city/readings'
import { now, timeText } from '../../clock'
import { Raw, takes, type Handlers } from '../../handler'
import { runningWarning } from '../appEmergencyCommand/records'

/**
 * One for each day of the forecast: 20 records at steps of 6 hours make 5 days of 4.
 */
const states = ['多云', '雷阵雨', '中雨-大雨', '阴', '晴']

/** Clouds that drift to the north-east, and the picture's number in its loop: 1 is the oldest. */
function picture(title: string, hue: number, number: number) {
  // The places are keyed by title and cloud, not by the picture's number, so that number only
  // shifts the same clouds.
  const clouds = Array.from({ length: 7 }, (_, at) => {
    // Picture 10 lies 90 to the right and 60 up from the start, as y grows downwards in SVG.
    const [x, y] = [chance(`${title}x${at}`) * 300 + number * 9, 70 + chance(`${title}y${at}`) * 340 - number * 6]
    const ring = (radius: number, turn: number) =>
      `<ellipse cx="${x}" cy="${y}" rx="${radius * 1.4}" ry="${radius}" fill="hsl(${hue - turn},75%,55%)" opacity=".6"/>`
    // Three ellipses inside each other, each in another hue. The innermost of the first cloud has
    // radius 0 and is not drawn.
    return ring(26 + at * 4, 0) + ring(14 + at * 2, 50) + ring(at * 2, 110)
  })
  return new Raw(
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 400" width="400" height="400">' +
      '<rect width="400" height="400" fill="#1d3b34"/><path d="M0 330q90-50 170-10t230-60v140H0z" fill="#173f63"/>' +
      `${clouds.join('')}<rect width="400" height="44" fill="#000" opacity=".55"/>` +
      `<text x="14" y="30" font-size="22" font-family="sans-serif" fill="#fff">${title} ${number}</text></svg>`,
    'image/svg+xml',
  )
}

const numbered = (count: number) => Array.from({ length: count }, (_, at) => ({ id: at + 1 }))

/** One every half hour, the latest first. */
const ofSpan = takes.form(({ params }) =>
  numbered(Math.min(48, Math.round(dayjs(params.endDate).diff(params.startDate, 'minute') / 30) || 0)).reverse(),
)
/**
 * In rising order, unlike the lists by span. A size that is missing or no number gives an empty
 * list.
 */
const ofSize = takes.form(({ params }) => numbered(Math.min(48, Number(params.size) || 0)))
/**
 * The title is both the caption and the key of the clouds, so each kind of picture has its own
 * sky.
 */
const image = (title: string, hue: number) => takes.get(({ params }) => picture(title, hue, Number(params.id) || 0))

export const weatherServices: Handlers = {
  '/emg/actual/getActualWeatherInfos': takes.get((): ActualWeather[] => [
    {
      actualtime: timeText(),
      ...(runningWarning() ? { state: '大雨', temperature: 23 } : { state: '多云', temperature: 27 }),
    },
  ]),
  '/emg/forecast/getForecastWeatherInfos': takes.get((): Forecast[] => [
    {
      records: Array.from({ length: 20 }, (_, at) => {
        // Counted from midnight today, so the first records of the day may already be past.
        const daytime = timeText(
          dayjs(now())
            .startOf('day')
            .add(at * 6, 'hour')
            .valueOf(),
        )
        return { daytime, state: states[Math.floor(at / 4)], temperature: String(22 + Math.round(chance(daytime) * 7)) }
      }),
    },
  ]),
  '/emg/radarInfo/getRadarInfos': ofSpan,
  '/emg/radarInfo/getRadarImageById': image('雷达回波', 130),
  '/emg/cloudInfo/getCloudInfos': ofSpan,
  '/emg/cloudInfo/getCloudImageById': image('卫星云图', 290),
  '/emg/siIndex/getSIIndexs': ofSize,
  '/emg/siIndex/getSIIndexImageById': image('SI指数', 200),
  '/emg/kIndex/getKIndexs': ofSize,
  '/emg/kIndex/getKIndexImageById': image('K指数', 100),
  '/emg/temperature/getTemperatures': ofSize,
  '/emg/temperature/getTemperatureImageById': image('假相当位温', 60),
  '/emg/humidity/getHumiditys': ofSize,
  '/emg/humidity/getHumidityImageById': image('相对湿度', 240),
}
